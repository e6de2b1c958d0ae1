#pragma once

#include "design/Model.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventory.h"
#include "platform/base/Owned.h"
#include "platform/base/TypeName.h"

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// An item container: the "inventories" and the "equip" of a character, a chest, a workbench's input, a
/// vehicle's cargo. Its parts, such as pockets and backpack, act as one container.
///
///     auto* bag = character.Get<IInventories>("inventories");
///     if (bag->CheckStackAmount("wood", 10)) bag->RemoveStackAmount("wood", 10);
///
/// A cell is addressed by part index and cell index; an invalid one throws. Operations do not validate: call
/// the matching Check function first.
class IInventories : public IModel, public ILiveModel {
 public:
    virtual const std::vector<Owned<Inventory>>& InventoryParts() const = 0;
    /// Appends the part, which must have been built with that index.
    virtual void AddInventory(Owned<Inventory> inventory) = 0;
    /// The other parts have enough cells for all stacks.
    virtual bool CheckRemoveInventory(int index) const = 0;
    /// Its items are dropped with it.
    virtual void RemoveInventory(int index) = 0;

    /// Tops up stacks of the same item, then puts the rest into the first empty cell that accepts it. False
    /// when there is no room; only then does the caller's stack hold the remainder. After a success it keeps
    /// its amount, since the cell stores a copy.
    virtual bool Add(IInventoryStack& stack) = 0;
    /// Merges into stacks of the same item and returns an empty cell for the remainder; null without a
    /// remainder or such a cell.
    virtual IInventoryCell* GetFreeCell(IInventoryStack& stack) = 0;
    /// The whole stack can be merged into one cell.
    virtual bool CheckMerge(const IInventoryStack& stack) const = 0;
    /// How many units of this item still fit.
    virtual int StackAmountFreeSpace(const IInventoryStack& stack) const = 0;

    virtual int StackAmount(std::string_view stackId) const = 0;
    bool CheckStackAmount(std::string_view stackId, int amount) const {
        return StackAmount(stackId) >= amount;
    }
    /// In cell order. Removes what there is when that is less.
    virtual void RemoveStackAmount(std::string_view stackId, int amount) = 0;
    virtual bool CheckRemoveStack(int inventoryIndex, int cellIndex) const = 0;
    virtual void RemoveStack(int inventoryIndex, int cellIndex) = 0;
    /// By identity; a no-op when the container does not hold it.
    virtual void RemoveStack(const IInventoryStack& stack) = 0;
    virtual void ClearCells() = 0;

    /// Puts half of a stack into an empty cell. The larger half stays.
    virtual bool CheckSplit(int inventoryIndex, int cellIndex) const = 0;
    virtual void Split(int inventoryIndex, int cellIndex) = 0;

    // Moves a stack onto another cell, here or in another container: stacks of the same item merge, others
    // swap.
    virtual bool CheckDragItemTo(int fromInventoryIndex, int fromCellIndex, const IInventories& toInventories,
                                 int toInventoryIndex, int toCellIndex) const = 0;
    /// `create`: the remainder of a merge may spill into other cells of the other container.
    virtual void DragItemTo(int fromInventoryIndex, int fromCellIndex, IInventories& toInventories,
                            int toInventoryIndex, int toCellIndex, bool create) = 0;

    // Cell counts: of all cells, or of those that accept a stack.
    virtual int CellsCount() const = 0;
    virtual int CellsCount(const IInventoryStack& stack) const = 0;
    virtual int OccupiedCellsCount() const = 0;
    virtual int OccupiedCellsCount(const IInventoryStack& stack) const = 0;
    virtual int OccupiedCellsCount(int inventoryIndex) const = 0;
    int FreeCellsCount(const IInventoryStack& stack) const {
        return CellsCount(stack) - OccupiedCellsCount(stack);
    }
    bool IsEmpty() const { return OccupiedCellsCount() == 0; }

    /// The stacks that carry the tag, as T; throws for one of another class. Skips cells tagged with one of
    /// `ignoreTags`.
    template <class T>
    std::vector<T*> GetStacks(std::string_view itemTag, std::span<const std::string> ignoreTags = {}) const {
        std::vector<T*> stacks;
        for (IInventoryStack* stack : FindStacks(itemTag, ignoreTags)) {
            stacks.push_back(dynamic_cast<T*>(stack));
            if (!stacks.back()) {
                throw std::invalid_argument("\"" + stack->Id() + "\" is not a " + TypeName<T>());
            }
        }
        return stacks;
    }

    // For containers that change together.
    void CallInventoriesChange() { InventoryChange.Raise(*this); }
    void CallInventoriesChanged() { InventoryChanged.Raise(*this); }

    /// Raised before each mutating operation. Changing a stack directly raises only `InventoryChanged`.
    Event<IInventories&> InventoryChange;
    /// After each change of a cell or a stack, and once more at the end of the operation.
    Event<IInventories&> InventoryChanged;
    Event<IInventories&, Inventory&> InventoryAdded;
    Event<IInventories&, Inventory&> InventoryRemoved;

 private:
    virtual std::vector<IInventoryStack*> FindStacks(std::string_view itemTag,
                                                     std::span<const std::string> ignoreTags) const = 0;
};

}  // namespace game
