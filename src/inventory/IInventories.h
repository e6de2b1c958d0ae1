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

/// Everything that items lie in: the "inventories" and the "equip" of a character, a chest, the three parts
/// of a workbench, the load of a vehicle. It has parts, such as the pockets and the backpack, and works as
/// one.
///
///     auto* bag = character.Get<IInventories>("inventories");
///     if (bag->CheckStackAmount("wood", 10)) bag->RemoveStackAmount("wood", 10);
///
/// Places are named by two numbers: that of the part and that of the cell in it; wrong ones are errors. It
/// checks nothing by itself: callers ask the operation that begins with Check first.
class IInventories : public IModel, public ISerializableNode {
 public:
    virtual const std::vector<Owned<Inventory>>& InventoryParts() const = 0;
    /// The part becomes the last one and is made with that number.
    virtual void AddInventory(Owned<Inventory> inventory) = 0;
    /// The others have room for all that there is.
    virtual bool CheckRemoveInventory(int index) const = 0;
    /// What lies in it is gone with it.
    virtual void RemoveInventory(int index) = 0;

    /// Tops up stacks of the same item, then puts the rest into the first empty cell that accepts it. False
    /// when there is no room; only then does the caller's stack hold the remainder. After a success it keeps
    /// its amount, since the cell stores a copy.
    virtual bool Add(IInventoryStack& stack) = 0;
    /// Fills up stacks of the same item and returns where the rest could go; null when there is none or no
    /// such cell.
    virtual IInventoryCell* GetFreeCell(IInventoryStack& stack) = 0;
    /// Some cell can take the whole stack into its own.
    virtual bool CheckMerge(const IInventoryStack& stack) const = 0;
    /// How many units of this item still fit.
    virtual int StackAmountFreeSpace(const IInventoryStack& stack) const = 0;

    virtual int StackAmount(std::string_view stackId) const = 0;
    bool CheckStackAmount(std::string_view stackId, int amount) const {
        return StackAmount(stackId) >= amount;
    }
    /// From the first cells on. When there is less, takes all of it.
    virtual void RemoveStackAmount(std::string_view stackId, int amount) = 0;
    virtual bool CheckRemoveStack(int inventoryIndex, int cellIndex) const = 0;
    virtual void RemoveStack(int inventoryIndex, int cellIndex) = 0;
    /// This very stack. Nothing happens when it lies elsewhere.
    virtual void RemoveStack(const IInventoryStack& stack) = 0;
    virtual void ClearCells() = 0;

    /// Puts half of a stack into an empty cell. The larger half stays.
    virtual bool CheckSplit(int inventoryIndex, int cellIndex) const = 0;
    virtual void Split(int inventoryIndex, int cellIndex) = 0;

    // Moves a stack onto another cell, here or in another container: two stacks of one item become one,
    // others change places.
    virtual bool CheckDragItemTo(int fromInventoryIndex, int fromCellIndex, const IInventories& toInventories,
                                 int toInventoryIndex, int toCellIndex) const = 0;
    /// `create`: what does not fit onto the stack of the other container may go to other cells there.
    virtual void DragItemTo(int fromInventoryIndex, int fromCellIndex, IInventories& toInventories,
                            int toInventoryIndex, int toCellIndex, bool create) = 0;

    // Cells, all of them or those that accept a stack, whether they are empty or not.
    virtual int CellsCount() const = 0;
    virtual int CellsCount(const IInventoryStack& stack) const = 0;
    virtual int OccupiedCellsCount() const = 0;
    virtual int OccupiedCellsCount(const IInventoryStack& stack) const = 0;
    virtual int OccupiedCellsCount(int inventoryIndex) const = 0;
    int FreeCellsCount(const IInventoryStack& stack) const {
        return CellsCount(stack) - OccupiedCellsCount(stack);
    }
    bool IsEmpty() const { return OccupiedCellsCount() == 0; }

    /// The stacks that carry the tag, as T: one of another class is an error. Leaves out what lies in cells
    /// for one of `ignoreTags`.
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

    /// Before each operation that changes something. A stack that is changed directly raises only the next.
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
