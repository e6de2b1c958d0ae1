/*
 * Rewards that are built out of other rewards and leave the actual changes to them. Each owns its
 * children, or holds a link to one by id, and hands on the entity and the arguments it was given,
 * so that nested requirements and amounts see the same call. Changes made by one child stay in
 * place when a later child throws.
 */
#pragma once

#include "design/DescriptionLink.h"
#include "rules/IRequirement.h"
#include "rules/rewards/Reward.h"

#include <vector>

namespace game {

// Reward combinators. They return the result of the reward that did the work.

class CompositeReward : public Reward {
 public:
    explicit CompositeReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::vector<std::unique_ptr<const IReward>>& Rewards() const { return _rewards; }
    // Destroys the previous children, so references to them that were taken through Rewards()
    // dangle afterwards.
    void SetRewards(std::vector<std::unique_ptr<const IReward>> rewards) { _rewards = std::move(rewards); }

 private:
    std::vector<std::unique_ptr<const IReward>> _rewards;
};

/// Forwards to an entry of "rewards", resolved again after a design data reload.
class ExternalReward : public Reward {
 public:
    explicit ExternalReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::string& RewardId() const { return _reward.Id(); }
    void SetRewardId(std::string id) { _reward = DescriptionLink<RewardContainer>(std::move(id)); }

 private:
    // Only the id has to be known at construction: the entry may be added later, and an id that is
    // still absent when awarding throws std::out_of_range.
    DescriptionLink<RewardContainer> _reward;
};

// A requirement that fails is not an error: the result is then an empty one that carries this
// reward's own type.
class RequirementReward : public Reward {
 public:
    explicit RequirementReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const IRequirement& Requirement() const { return *_requirement; }
    // This name hides the base class inside the class, so a constructor has to call the base as
    // game::Reward.
    const IReward& Reward() const { return *_reward; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _reward;
};

// Exactly one of the two children is awarded, and the result carries the type of that child.
class RequirementElseReward : public Reward {
 public:
    explicit RequirementElseReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const IRequirement& Requirement() const { return *_requirement; }
    const IReward& Reward() const { return *_reward; }
    const IReward& ElseReward() const { return *_elseReward; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _reward, _elseReward;
};

}  // namespace game
