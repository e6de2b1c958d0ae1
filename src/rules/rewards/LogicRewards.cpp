/*
 * Implements the rewards that direct other rewards: do nothing, run a list, refer to a shared
 * entry, decide by a requirement or change the recipient. Nested rules are built together with the
 * reward that holds them, and entity and arguments are handed down when it is awarded, so these
 * kinds can be nested in one another. Registration ties each class to a type name in the design
 * data.
 */
#include "rules/rewards/LogicRewards.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"

namespace game {
namespace {

class EmptyReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity*, const IArguments*) const override { return Nothing(); }
};

/// Rewards the player's character instead of the player.
class PlayerCharacterReward : public Reward {
 public:
    explicit PlayerCharacterReward(const NodePtr& node)
        : Reward(node), _reward(BuildRule<IReward>(node, "reward")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        // Only the recipient changes; the arguments are passed on as they came.
        return _reward->Award(&PartOf<IEntity>(entity, "character"), arguments);
    }

 private:
    std::unique_ptr<const IReward> _reward;
};

}  // namespace

CompositeReward::CompositeReward(const NodePtr& node)
    : Reward(node), _rewards(BuildRules<IReward>(node, "rewards")) {}

// Awards in the order of the list, so a later reward can build on what an earlier one changed. The
// result holds one entry for each reward. If one throws, those before it have already been given.
std::unique_ptr<IRewardResult> CompositeReward::Award(IEntity* entity, const IArguments* arguments) const {
    CompositeRewardResult::Results results;
    for (const auto& reward : _rewards) results.push_back(reward->Award(entity, arguments));
    return std::make_unique<CompositeRewardResult>(Type(), std::move(results));
}

ExternalReward::ExternalReward(const NodePtr& node)
    : Reward(node), _reward(RawNodeExtension::GetId(node, "id", "rewards")) {}

// Looks the entry up in the Rewards of the current design and lets it do the awarding with the
// same entity and arguments.
std::unique_ptr<IRewardResult> ExternalReward::Award(IEntity* entity, const IArguments* arguments) const {
    return _reward.Evaluate(GameContext::Current().Design().Rewards,
                            [&](const auto& entry) { return entry.Reward().Award(entity, arguments); });
}

RequirementReward::RequirementReward(const NodePtr& node)
    : game::Reward(node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _reward(BuildRule<IReward>(node, "reward")) {}

std::unique_ptr<IRewardResult> RequirementReward::Award(IEntity* entity, const IArguments* arguments) const {
    // An unmet requirement is not an error: the caller gets an empty result, and a surrounding
    // composite goes on with its next reward.
    if (!_requirement->Check(entity, arguments)) return Nothing();
    return _reward->Award(entity, arguments);
}

RequirementElseReward::RequirementElseReward(const NodePtr& node)
    : game::Reward(node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _reward(BuildRule<IReward>(node, "reward")),
      _elseReward(BuildRule<IReward>(node, "else_reward")) {}

std::unique_ptr<IRewardResult> RequirementElseReward::Award(IEntity* entity,
                                                            const IArguments* arguments) const {
    // Checked once, before anything is awarded, so a reward that changes what the requirement
    // tests cannot set off the other branch too.
    const bool holds = _requirement->Check(entity, arguments);
    return (holds ? _reward : _elseReward)->Award(entity, arguments);
}

// The names are the "type" values of the design data, so renaming one breaks the data that uses
// it. "empty" is also the fallback for an experience level without a reward.
void RegisterLogicRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, EmptyReward>("empty");
    factory.AddVariant<IReward, CompositeReward>("composite");
    factory.AddVariant<IReward, ExternalReward>("external");
    factory.AddVariant<IReward, RequirementReward>("requirement");
    factory.AddVariant<IReward, RequirementElseReward>("requirement_else");
    factory.AddVariant<IReward, PlayerCharacterReward>("player_character");
}

}  // namespace game
