#pragma once

#include "inventory/rules/InventoryRules.h"
#include "rules/rewards/Reward.h"

namespace game {

/// A raid robs a container: it takes the items of highest priority until their weight has used up its budget,
/// which an argument carries. The last item may overdraw the budget.
class BuilderContainerRaidTargetReward : public Reward {
 public:
    explicit BuilderContainerRaidTargetReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    /// One entry per cell, highest priority first, equals in cell order.
    StackCounts FindLoot(const IInventories& inventories) const;

    std::string _weightPowerArgument;
    int _defaultLootPriority;
    StackCounts _lootPriority;
    int _defaultLootWeight;
    StackCounts _lootWeight;
    std::vector<std::string> _notNeededLoot;
};

}  // namespace game
