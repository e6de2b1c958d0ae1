/*
 * Answers whether an item would fit into an inventory and whether the character has an item. The
 * room test builds a sample stack of the reward and tries it against free cells, existing stacks
 * and the cell that paying would empty. Its subclasses replace just the choice of inventory
 * through `GetInventories`. An observer repeats the test when the bag changes and reports a
 * changed answer.
 */
#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/base/Life.h"
#include "platform/base/Log.h"
#include "rules/requirements/RequirementObserver.h"

#include <algorithm>

namespace game {
namespace {

/// The first cell that holds the item and accepts the reward, or null.
const IInventoryCell* FindPaidCell(const Inventories& inventories, const std::string& id,
                                   const IInventoryStack& reward) {
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            // The emptiness test has to come first, because the later conditions need a stack in
            // the cell. A cell that holds the item but refuses the reward is passed over and the
            // search goes on.
            if (!cell->IsEmpty() && cell->Check(reward) && cell->Stack()->Id() == id) return cell.get();
        }
    }
    return nullptr;
}

/// An amount of an item, one unit by default, would fit into the bag of the player's character: into free
/// cells, a cell that the price empties, or existing stacks.
class InventoryEmptySlotRequirement : public Requirement {
 public:
    explicit InventoryEmptySlotRequirement(const NodePtr& node)
        : Requirement(node),
          _priceStacks(ReadStackCounts(node, "price_stacks")),
          _rewardStack(Raw::GetId(node, "reward_stack", "inventory_stacks")),
          _amount(Raw::GetInt(node, "amount", 1)),
          _inventoriesFieldId(Raw::GetString(node, "inventory", "inventories")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        const auto reward = InventoryStack::Build(_rewardStack);
        // The sample holds one unit, and the questions to the inventories below are asked with it.
        reward->ChangeAmount(1);
        const Inventories& inventories = GetInventories(entity);
        if (_amount > 1) {
            // At most one emptied cell is counted, however many price items there are, and it is
            // worth a whole stack. With an amount of 30, stacks of up to 20 and free space for 12,
            // the sum is 12 + 20 = 32 and the test passes. Without an emptied cell, 12 is too
            // little.
            const int freed = CheckPriceFreeCell(inventories, *reward) ? reward->MaxAmount() : 0;
            return inventories.StackAmountFreeSpace(*reward) + freed >= _amount;
        }
        // For an amount of 1 or less, one suitable place is enough, so the three ways are tried in
        // turn and the first success ends the test.
        return CalcFreeCellsCount(inventories, *reward) > 0 || CheckPriceFreeCell(inventories, *reward) ||
               CheckRewardStackMerge(inventories, *reward);
    }
    const std::string& RewardStack() const { return _rewardStack; }
    const StackCounts& PriceStacks() const { return _priceStacks; }

 protected:
    // The hook that subclasses override. `Check` reaches the inventories through it alone, so the
    // fitting rules stay the same for each of them.
    virtual const Inventories& GetInventories(const IEntity* entity) const {
        return InventoriesOfCharacter(entity, _inventoriesFieldId);
    }
    const std::string& InventoriesFieldId() const { return _inventoriesFieldId; }

 private:
    static int CalcFreeCellsCount(const Inventories& inventories, const IInventoryStack& reward) {
        return inventories.FreeCellsCount(reward);
    }
    static bool CheckRewardStackMerge(const Inventories& inventories, const IInventoryStack& reward) {
        return inventories.CheckMerge(reward);
    }
    /// Paying the price empties a cell that accepts the reward. An error is logged and counts as false.
    bool CheckPriceFreeCell(const Inventories& inventories, const IInventoryStack& reward) const {
        try {
            // One price item that frees a cell is enough. Without price items the answer is false,
            // and the room has to come from free cells or merging.
            return std::ranges::any_of(_priceStacks, [&](const auto& price) {
                const IInventoryCell* cell = FindPaidCell(inventories, price.first, reward);
                // The cell is emptied when the price takes at least what it holds: a price of 5
                // empties a cell of 4 but not one of 6. Just the first matching cell is measured,
                // so with 6 units there and 3 in a later cell the answer for a price of 5 is no.
                return cell && cell->Stack()->GetAmount() <= price.second;
            });
        } catch (const std::exception& error) {
            // The failure stays inside this test, so `Check` can still succeed through a free cell
            // or a merge.
            LogError(std::string("CheckPriceFreeCell: ") + error.what());
            return false;
        }
    }

    StackCounts _priceStacks;
    std::string _rewardStack;
    int _amount;
    std::string _inventoriesFieldId;
};

/// The same for the entity's own bag.
class EntityInventoryEmptySlotRequirement : public InventoryEmptySlotRequirement {
 public:
    using InventoryEmptySlotRequirement::InventoryEmptySlotRequirement;

 protected:
    const Inventories& GetInventories(const IEntity* entity) const override {
        return PartOf<Inventories>(entity, InventoriesFieldId());
    }
};

/// The same for an entity's "slots". Has no type key: only code can build it.
class TransportEmptySlotRequirement : public InventoryEmptySlotRequirement {
 public:
    using InventoryEmptySlotRequirement::InventoryEmptySlotRequirement;

 protected:
    // The property name is fixed, so the "inventory" setting read by the base constructor has no
    // effect here.
    const Inventories& GetInventories(const IEntity* entity) const override {
        return PartOf<Inventories>(entity, "slots");
    }
};

/// The player's character carries or wears the item.
class CarriedItemRequirement : public Requirement {
 public:
    explicit CarriedItemRequirement(const NodePtr& node)
        : Requirement(node), _item(Raw::GetId(node, "item", "inventory_stacks")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // One unit in either place is enough, and the equipment is not asked when the bag already
        // has it.
        return InventoriesOfCharacter(entity, "inventories").CheckStackAmount(_item, 1) ||
               InventoriesOfCharacter(entity, "equip").CheckStackAmount(_item, 1);
    }

 private:
    std::string _item;
};

// Turns changes of the bag into calls about the requirement. `Attach` records the starting answer
// and subscribes, and `Detach` ends the subscription.
class InventoryEmptySlotsRequirementObserver : public RequirementObserver<InventoryEmptySlotRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override {
        _state = Check();
        _inventories = &InventoriesOfCharacter(&_player, "inventories");
        _inventories->InventoryChanged.Add<&InventoryEmptySlotsRequirementObserver::OnInventoryChanged>(this);
    }
    void Detach() override {
        // Nothing was subscribed if `Attach` never ran, so there is nothing to remove.
        if (!_inventories) return;
        _inventories->InventoryChanged.Remove<&InventoryEmptySlotsRequirementObserver::OnInventoryChanged>(
            this);
    }

 private:
    void OnInventoryChanged(Inventories&) {
        const bool holds = Check();
        // Calls on a flip alone. If the last free cell is filled and no other way to fit remains,
        // listeners get false once, and further changes that leave it so are silent.
        if (std::exchange(_state, holds) != holds) Call(holds);
    }

    Handle<Inventories> _inventories;
    bool _state = false;
};

}  // namespace

void RegisterInventoryRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, InventoryEmptySlotRequirement>("inventory_empty_slot");
    factory.AddVariant<IRequirement, EntityInventoryEmptySlotRequirement>("entity_inventory_empty_slot");
    factory.AddVariant<IRequirement, CarriedItemRequirement>("carried_item");
    // Uses the same key as the requirement it watches, but under the observer interface, so the
    // two registrations are separate.
    factory.AddVariant<IRequirementObserver, InventoryEmptySlotsRequirementObserver>("inventory_empty_slot");
}

}  // namespace game
