#pragma once

#include "rules/rewards/Reward.h"

namespace game {

// Rewards that switch a character or let something act on it for a while.

class ActivateStateReward : public Reward {
 public:
    explicit ActivateStateReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _state;
};

class DeactivateStateReward : public Reward {
 public:
    explicit DeactivateStateReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _state;
};

/// Starts an effect, also beside one of the same kind. The result holds it, so that it can be ended early.
class EffectReward : public Reward {
 public:
    explicit EffectReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _effect;
};

}  // namespace game
