#pragma once

#include "rules/IRequirement.h"
#include "rules/rewards/Reward.h"

#include <deque>

namespace game {

// Random rewards: loot, gathering, the shop's boxes.

class ProbabilityReward : public Reward {
 public:
    explicit ProbabilityReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const IReward& Reward() const { return *_reward; }

 private:
    float _probability;
    std::unique_ptr<const IReward> _reward;
};

/// One entry of a weighted choice; only those whose requirement passes are eligible.
class WeightReward {
 public:
    explicit WeightReward(const NodePtr& node);
    const IRequirement& Requirement() const { return *_requirement; }
    const IReward& Reward() const { return *_reward; }
    float Weight() const { return _weight; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _reward;
    float _weight;
};

/// A weighted random choice among the eligible entries. Throws when none is eligible.
class WeightedReward : public Reward {
 public:
    explicit WeightedReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::deque<WeightReward>& Rewards() const { return _rewards; }

 private:
    /// From 0 to 1.
    virtual float Draw(const IEntity* entity) const = 0;

    std::deque<WeightReward> _rewards;
};

}  // namespace game
