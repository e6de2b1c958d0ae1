#pragma once

#include "rules/rewards/Reward.h"

namespace game {

// Rewards that make an action or change the player's research and inbox.

/// Delivers to the shop inbox.
class ShopInboxReward : public Reward {
 public:
    explicit ShopInboxReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

    /// An id of the inbox items, not of the inventory stacks.
    const std::string& StackId() const { return _stackId; }
    int Amount() const { return _amount; }
    void SetStackId(std::string id) { _stackId = std::move(id); }
    void SetAmount(int amount) { _amount = amount; }

 private:
    std::string _stackId;
    int _amount;
};

}  // namespace game
