#pragma once

#include "rules/rewards/Reward.h"

namespace game {

// Rewards that switch a character's states or start status effects.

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

/// Starts an effect, which stacks with others of the same id. The result holds it, so that it can be ended
/// early.
class EffectReward : public Reward {
 public:
    explicit EffectReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _effect;
};

}  // namespace game
