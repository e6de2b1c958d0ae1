#pragma once

#include "design/DescriptionLink.h"
#include "rules/IRequirement.h"
#include "rules/rewards/Reward.h"

#include <vector>

namespace game {

// Rewards that only lead to others. They hand on the result of the reward that did the work.

class EmptyReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity*, const IArguments*) const override { return Nothing(); }
};

class CompositeReward : public Reward {
 public:
    explicit CompositeReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::vector<std::unique_ptr<const IReward>>& Rewards() const { return _rewards; }

 private:
    std::vector<std::unique_ptr<const IReward>> _rewards;
};

/// A named reward of the design data as it is now: a reload may have replaced it.
class ExternalReward : public Reward {
 public:
    explicit ExternalReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::string& RewardId() const { return _reward.Id(); }

 private:
    DescriptionLink<RewardContainer> _reward;
};

class RequirementReward : public Reward {
 public:
    explicit RequirementReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const IRequirement& Requirement() const { return *_requirement; }
    const IReward& Reward() const { return *_reward; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _reward;
};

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

/// Rewards the player's character instead of the player.
class PlayerCharacterReward : public Reward {
 public:
    explicit PlayerCharacterReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IReward> _reward;
};

}  // namespace game
