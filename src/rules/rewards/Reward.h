#pragma once

#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/rewards/RewardResult.h"

#include <memory>
#include <string>

namespace game {

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class Reward : public IReward {
 public:
    explicit Reward(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    /// The key that the design data used: some classes are registered under several.
    const std::string& Type() const override { return _type; }

 protected:
    std::unique_ptr<IRewardResult> Nothing() const { return std::make_unique<EmptyRewardResult>(_type); }

 private:
    std::string _type;
};

/// An entry of "rewards", referenced by "external" rewards.
class RewardContainer : public Description {
 public:
    RewardContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _reward(BuildTypedDescription<IReward>(node)) {}
    const IReward& Reward() const { return *_reward; }

 private:
    std::unique_ptr<const IReward> _reward;
};

}  // namespace game
