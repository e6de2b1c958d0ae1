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
/// vehicle's cargo. Its parts, such as pockets and backpack, act as one container. Its owner embeds its save
/// node and saves on InventoryChanged. (`IInventories`)
///
///     auto* bag = character.Get<Inventories>("inventories");
///     if (bag->CheckStackAmount("wood", 10)) bag->RemoveStackAmount("wood", 10);
///
/// A cell is addressed by part index and cell index; an invalid one throws. Operations do not validate: call
/// the matching Check function first.
class Inventories : public IModel, public ILiveModel {
 public:
    /// `character`: the owner; null for chests and other containers. Throws for an inventory or item that the
    /// design data no longer has. Saved parts are keyed "0", "1" … in order.
    Inventories(IEntity* character, const NodePtr& save);

    const std::vector<Owned<Inventory>>& InventoryParts() const { return _parts; }
    /// The save key of each part, in the order of `InventoryParts`.
    const std::vector<std::string>& InventoryPartsForSave() const { return _saveKeys; }
    /// Appends the part, which must have been built with that index.
    void AddInventory(Owned<Inventory> inventory);
    /// The other parts have enough cells for all stacks.
    bool CheckRemoveInventory(int index) const;
    /// Its items are dropped with it.
    void RemoveInventory(int index);

    /// Tops up stacks of the same item, then puts the rest into the first empty cell that accepts it. False
    /// when there is no room; only then does the caller's stack hold the remainder. After a success it keeps
    /// its amount, since the cell stores a copy.
    bool Add(IInventoryStack& stack);
    /// Merges into stacks of the same item and returns an empty cell for the remainder; null without a
    /// remainder or such a cell.
    IInventoryCell* GetFreeCell(IInventoryStack& stack);
    /// The whole stack can be merged into one cell.
    bool CheckMerge(const IInventoryStack& stack) const;
    /// How many units of this item still fit.
    int StackAmountFreeSpace(const IInventoryStack& stack) const;

    int StackAmount(std::string_view stackId) const;
    bool CheckStackAmount(std::string_view stackId, int amount) const {
        return StackAmount(stackId) >= amount;
    }
    /// In cell order. Removes what there is when that is less.
    void RemoveStackAmount(std::string_view stackId, int amount);
    bool CheckRemoveStack(int inventoryIndex, int cellIndex) const;
    void RemoveStack(int inventoryIndex, int cellIndex);
    /// By identity; a no-op when the container does not hold it.
    void RemoveStack(const IInventoryStack& stack);
    void ClearCells();

    /// Puts half of a stack into an empty cell. The larger half stays.
    bool CheckSplit(int inventoryIndex, int cellIndex) const;
    void Split(int inventoryIndex, int cellIndex);

    // Moves a stack onto another cell, here or in another container: stacks of the same item merge, others
    // swap.
    bool CheckDragItemTo(int fromInventoryIndex, int fromCellIndex, const Inventories& toInventories,
                         int toInventoryIndex, int toCellIndex) const;
    /// `create`: the remainder of a merge may spill into other cells of the other container.
    void DragItemTo(int fromInventoryIndex, int fromCellIndex, Inventories& toInventories,
                    int toInventoryIndex, int toCellIndex, bool create);

    // Cell counts: of all cells, or of those that accept a stack.
    int CellsCount() const;
    int CellsCount(const IInventoryStack& stack) const;
    int OccupiedCellsCount() const;
    int OccupiedCellsCount(const IInventoryStack& stack) const;
    int OccupiedCellsCount(int inventoryIndex) const;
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

    /// {save key: the save node of the part}
    const LiveNode& Node() const override { return _node; }

    /// Raised before each mutating operation. Changing a stack directly raises only `InventoryChanged`.
    Event<Inventories&> InventoryChange;
    /// After each change of a cell or a stack, and once more at the end of the operation.
    Event<Inventories&> InventoryChanged;
    Event<Inventories&, Inventory&> InventoryAdded;
    Event<Inventories&, Inventory&> InventoryRemoved;

 private:
    std::vector<IInventoryStack*> FindStacks(std::string_view itemTag,
                                             std::span<const std::string> ignoreTags) const;
    /// The first cell for which `matches` holds, null when there is none. `matches` may change the container.
    template <class Matches>
    IInventoryCell* FindCell(Matches matches, int excludeInventoryIndex = -1) const;
    template <class Number>
    int Sum(Number number) const;
    // `excludeInventoryIndex`: a part to skip; -1 for none.
    IInventoryCell* FindEmptyCell(const IInventoryStack& stack, int excludeInventoryIndex = -1) const;
    IInventoryCell* FindEmptyWritableCell(const IInventoryStack& stack, int excludeInventoryIndex = -1) const;
    IInventoryCell* FindCellWithStack(const IInventoryStack& stack) const;

    void Append(Owned<Inventory> part);
    void MergeIntoStacks(IInventoryStack& stack);
    void OnInventoryChanged(Inventory&) { CallInventoriesChanged(); }

    std::vector<Owned<Inventory>> _parts;
    std::vector<std::string> _saveKeys;  // parallel to _parts
    int _currentIndex = 0;               // the next save key; none is used twice
    LiveNode _node;
};

}  // namespace game
