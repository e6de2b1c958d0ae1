/*
 * Implements rewards that depend on a random draw from 0 to 1. One compares the draw with a fixed
 * probability; the others filter their entries by requirement, then let the draw choose among the
 * rest by weight. The weighted kinds share that procedure and differ just in where the draw comes
 * from: the shared generator, or one stored with the entity.
 */
#include "rules/rewards/RandomRewards.h"

#include "design/Factory.h"
#include "platform/base/random/Random.h"
#include "platform/base/random/WeightedPick.h"
#include "rules/randoms/RandomModels.h"

namespace game {
namespace {

class RandomWeightReward : public WeightedReward {
 public:
    using WeightedReward::WeightedReward;

 private:
    float Draw(const IEntity*) const override { return Random::Shared().Float(0, 1); }
};

/// Uses a generator that is saved with the player, so reloading the game does not reroll a box.
class PandoraBoxRandomReward : public WeightedReward {
 public:
    explicit PandoraBoxRandomReward(const NodePtr& node)
        : WeightedReward(node), _random(Raw::GetId(node, "random", "randoms")) {}

 private:
    float Draw(const IEntity* entity) const override {
        // The draw advances the entity's own generator, so the entity must have a "randoms" part
        // with this id.
        return PartOf<RandomModels>(entity, "randoms")[_random].FromRange(0.0f, 1.0f);
    }

    std::string _random;
};

}  // namespace

ProbabilityReward::ProbabilityReward(const NodePtr& node)
    : game::Reward(node),
      _probability(Raw::GetFloat(node, "probability", 0)),
      _reward(BuildRule<IReward>(node, "reward")) {}

std::unique_ptr<IRewardResult> ProbabilityReward::Award(IEntity* entity, const IArguments* arguments) const {
    // A draw equal to the probability still awards. With a negative probability the reward is
    // never given, since draws start at 0.
    if (Random::Shared().Float(0, 1) > _probability) return Nothing();
    return _reward->Award(entity, arguments);
}

WeightReward::WeightReward(const NodePtr& node)
    : _requirement(BuildRule<IRequirement>(node, "requirement")),
      _reward(BuildRule<IReward>(node, "reward")),
      _weight(Raw::GetFloat(node, "weight", 0)) {}

WeightedReward::WeightedReward(const NodePtr& node) : Reward(node) {
    for (const NodePtr& child : Raw::GetNodeList(node, "rewards")) {
        // The size before insertion is the index of the entry being built, so the first one is
        // placed at "rewards[0]".
        AtPlace("rewards[" + std::to_string(_rewards.size()) + "]", [&] { _rewards.emplace_back(child); });
    }
}

std::unique_ptr<IRewardResult> WeightedReward::Award(IEntity* entity, const IArguments* arguments) const {
    std::vector<const WeightReward*> eligible;
    for (const WeightReward& it : _rewards) {
        // The pointers stay valid because _rewards does not change during the award. Weights of
        // entries left out here do not count towards the total.
        if (it.Requirement().Check(entity, arguments)) eligible.push_back(&it);
    }
    // Taken before the check for an empty list, so each call that gets this far uses one draw,
    // even one that throws.
    const float draw = Draw(entity);
    if (eligible.empty()) throw std::runtime_error("\"" + Type() + "\" has no eligible reward");
    const WeightReward* picked =
        WeightedPick(eligible, draw, [](const WeightReward* it) { return it->Weight(); });
    return picked->Reward().Award(entity, arguments);
}

// The strings are the "type" values in the design data, so renaming one breaks the data that uses
// it.
void RegisterRandomRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, ProbabilityReward>("probability");
    factory.AddVariant<IReward, RandomWeightReward>("weight");
    factory.AddVariant<IReward, PandoraBoxRandomReward>("pandora_box_random");
}

}  // namespace game
