#pragma once

#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/rewards/RewardResult.h"

#include <memory>
#include <string>

namespace game {

/// Base of every kind. A kind reads its keys in its constructor and never changes afterwards.
class Reward : public IReward {
 public:
    explicit Reward(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    /// The very key that the design data used: some classes have several.
    const std::string& Type() const override { return _type; }

 protected:
    std::unique_ptr<IRewardResult> Nothing() const { return std::make_unique<EmptyRewardResult>(_type); }

 private:
    std::string _type;
};

/// A reward that the design data names, so that many others can refer to it.
class RewardContainer : public Description {
 public:
    RewardContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _reward(BuildTypedDescription<IReward>(node)) {}
    const IReward& Reward() const { return *_reward; }

 private:
    std::unique_ptr<const IReward> _reward;
};

}  // namespace game
