#pragma once

#include "inventory/rules/InventoryRules.h"
#include "platform/base/Life.h"
#include "rules/requirements/RequirementObserver.h"

namespace game {

/// One unit of an item would fit into the bag of the player's character: into a free cell, a cell that the
/// price empties, or an existing stack.
class InventoryEmptySlotRequirement : public Requirement {
 public:
    explicit InventoryEmptySlotRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    const std::string& RewardStack() const { return _rewardStack; }
    const StackCounts& PriceStacks() const { return _priceStacks; }

 protected:
    virtual const IInventories& GetInventories(const IEntity* entity) const;
    const std::string& InventoriesFieldId() const { return _inventoriesFieldId; }

 private:
    static int CalcFreeCellsCount(const IInventories& inventories, const IInventoryStack& reward);
    static bool CheckRewardStackMerge(const IInventories& inventories, const IInventoryStack& reward);
    /// Paying the price empties a cell that accepts the reward. An error is logged and counts as false.
    bool CheckPriceFreeCell(const IInventories& inventories, const IInventoryStack& reward) const;

    StackCounts _priceStacks;
    std::string _rewardStack;
    std::string _inventoriesFieldId;
};

/// The same for the entity's own bag.
class EntityInventoryEmptySlotRequirement : public InventoryEmptySlotRequirement {
 public:
    using InventoryEmptySlotRequirement::InventoryEmptySlotRequirement;

 protected:
    const IInventories& GetInventories(const IEntity* entity) const override;
};

/// The same for an entity's "slots". Has no type key: only code can build it.
class TransportEmptySlotRequirement : public InventoryEmptySlotRequirement {
 public:
    using InventoryEmptySlotRequirement::InventoryEmptySlotRequirement;

 protected:
    const IInventories& GetInventories(const IEntity* entity) const override;
};

/// The player's character has an unbroken tool with the tag.
class GatheringToolRequirement : public Requirement {
 public:
    explicit GatheringToolRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _toolTag;
};

class InventoryEmptySlotsRequirementObserver : public RequirementObserver<InventoryEmptySlotRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override;
    void Detach() override;

 private:
    void OnInventoryChanged(IInventories&);

    Handle<IInventories> _inventories;
    bool _state = false;
};

}  // namespace game
