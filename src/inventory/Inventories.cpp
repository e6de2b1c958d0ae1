/*
 * Presents several inventory parts as one row of cells. Lookups, counts and bulk changes pass a
 * visitor to FindCell, which walks the parts in order and stops at the first cell for which the
 * visitor returns true; Sum is the same walk with a visitor that doesn't stop it. Operations such
 * as Add and Split raise InventoryChange, work on cells and stacks, and raise InventoryChanged at
 * the end, while changes inside a part are forwarded to InventoryChanged in between. Handlers may
 * alter cells during the first event, so Split and DragItemTo look at their cells again after it.
 * `_parts` and `_saveKeys` are parallel and must change together.
 */
#include "inventory/Inventories.h"

#include "design/RawNodeExtension.h"
#include "inventory/cells/InventoryCell.h"
#include "platform/base/Math.h"

#include <algorithm>

namespace game {
namespace {

// Takes a const container but returns a mutable part, so the Check functions and the mutating ones
// can share it. With two parts, 0 and 1 pass, while -1 and 2 throw.
Inventory& PartAt(const Inventories& inventories, int index) {
    const auto& parts = inventories.InventoryParts();
    if (index >= 0 && index < std::ssize(parts)) return *parts[index];
    throw std::out_of_range("there is no inventory " + std::to_string(index));
}

IInventoryCell& GetCell(const Inventories& inventories, int inventoryIndex, int cellIndex) {
    const Inventory& part = PartAt(inventories, inventoryIndex);
    if (cellIndex >= 0 && cellIndex < part.Size()) return *part.Cells()[cellIndex];
    throw std::out_of_range("\"" + part.Id() + "\" has no cell " + std::to_string(cellIndex));
}

/// A removed stack lives to the end of the frame, long enough to be copied into its new cell.
void Exchange(IInventoryCell& from, IInventoryCell& to) {
    // The reference must be taken before Remove, after which the cell no longer holds the stack.
    const IInventoryStack& stack = *from.Stack();
    from.Remove();
    // Tested after `from` was emptied, so if both are the same cell, its stack simply goes back.
    // Otherwise both cells are empty before either is filled.
    if (!to.IsEmpty()) {
        const IInventoryStack& other = *to.Stack();
        to.Remove();
        from.Add(other);
    }
    to.Add(stack);
}

}  // namespace

// A part's index is the number of parts built so far, not its saved key: keys "3" and "7" become
// parts 0 and 1, and Append gives them the new keys "0" and "1".
Inventories::Inventories(IEntity* character, const NodePtr& save) {
    for (const JsonEntry& entry : *save) {
        const NodePtr part = Raw::GetNode(save, entry.Key());
        AtPlace(entry.Key(), [&] {
            Append(Inventory::Build(character, Raw::GetString(part, "id", ""),
                                    static_cast<int>(_parts.size()), Raw::TryGetNode(part, "inventory")));
        });
    }
}

// The subscription and the embedding need `part`, so they come before it is moved into `_parts`.
void Inventories::Append(Owned<Inventory> part) {
    part->Changed.Add<&Inventories::OnInventoryChanged>(this);
    // The counter doesn't go back when a part is removed. With keys "0" and "1", removing the
    // first part and adding another gives "2"; the size of `_parts` would give "1" again and clash
    // with the part that stayed.
    _saveKeys.push_back(std::to_string(_currentIndex++));
    _node.Embed(_saveKeys.back(), *part);
    _parts.push_back(std::move(part));
}

void Inventories::AddInventory(Owned<Inventory> inventory) {
    CallInventoriesChange();
    // Taken before the move, since `inventory` gives up the part but the part itself stays where
    // it is.
    Inventory& added = *inventory;
    Append(std::move(inventory));
    InventoryAdded.Raise(*this, added);
    CallInventoriesChanged();
}

// Compares numbers of cells, not what the cells accept. With 10 cells, a part of 4 can go while at
// most 6 cells of the whole container are occupied.
bool Inventories::CheckRemoveInventory(int index) const {
    return CellsCount() - PartAt(*this, index).Size() >= OccupiedCellsCount();
}

void Inventories::RemoveInventory(int index) {
    CallInventoriesChange();
    // PartAt also checks the index here, before the unchecked accesses below.
    PartAt(*this, index).Changed.Remove<&Inventories::OnInventoryChanged>(this);
    // Keeps the part alive until InventoryRemoved has been raised, although its slot is erased
    // before that.
    const Owned<Inventory> removed = std::move(_parts[index]);
    _node.Remove(_saveKeys[index]);
    _saveKeys.erase(_saveKeys.begin() + index);
    _parts.erase(_parts.begin() + index);
    InventoryRemoved.Raise(*this, *removed);
    CallInventoriesChanged();
}

// A visitor that returns false throughout sees all cells outside the excluded part, which is how
// the bulk operations use it; they ignore the result.
template <class Matches>
IInventoryCell* Inventories::FindCell(Matches matches, int excludeInventoryIndex) const {
    for (int i = 0; i < std::ssize(_parts); ++i) {
        if (i == excludeInventoryIndex) continue;
        for (const auto& cell : _parts[i]->Cells()) {
            if (matches(*cell)) return cell.get();
        }
    }
    return nullptr;
}

// Adds in 64 bits, so two stacks of two billion units don't overflow on the way. `number` may also
// return a bool, which counts as 0 or 1.
template <class Number>
int Inventories::Sum(Number number) const {
    int64_t sum = 0;
    FindCell([&](const IInventoryCell& cell) {
        sum += number(cell);
        return false;
    });
    return TruncateToInt(static_cast<double>(sum));
}

IInventoryCell* Inventories::FindEmptyCell(const IInventoryStack& stack, int excludeInventoryIndex) const {
    return FindCell([&](const IInventoryCell& cell) { return cell.IsEmpty() && cell.Check(stack); },
                    excludeInventoryIndex);
}

// Split needs a writable target. Add uses FindEmptyCell instead, so it can also fill cells that a
// drag may not write to.
IInventoryCell* Inventories::FindEmptyWritableCell(const IInventoryStack& stack,
                                                   int excludeInventoryIndex) const {
    return FindCell(
        [&](const IInventoryCell& cell) { return cell.IsEmpty() && cell.IsWritable() && cell.Check(stack); },
        excludeInventoryIndex);
}

IInventoryCell* Inventories::FindCellWithStack(const IInventoryStack& stack) const {
    return FindCell([&](const IInventoryCell& cell) { return cell.Stack() == &stack; });
}

void Inventories::MergeIntoStacks(IInventoryStack& stack) {
    FindCell([&](const IInventoryCell& cell) {
        // Tested before each cell, so the walk ends once nothing is left. With a maximum of 20, 10
        // units offered to stacks of 15 and 18 leave 5 after the first and 3 after the second.
        if (stack.IsEmpty()) return true;
        if (!cell.IsEmpty() && cell.Check(stack) && cell.Stack()->CheckMerge(stack)) {
            cell.Stack()->Merge(stack);
        }
        return false;
    });
}

bool Inventories::Add(IInventoryStack& stack) {
    CallInventoriesChange();
    MergeIntoStacks(stack);
    // Kept apart from the state of `stack`, which still shows its amount after the cell has stored
    // a copy. The remainder goes into a single cell and isn't spread over several.
    bool hasRoom = stack.IsEmpty();
    if (!hasRoom) {
        if (IInventoryCell* cell = FindEmptyCell(stack)) {
            cell->Add(stack);
            hasRoom = true;
        }
    }
    CallInventoriesChanged();
    return hasRoom;
}

// Null has two meanings, which the caller tells apart by `stack.IsEmpty()`: everything was merged,
// or the remainder found no cell. InventoryChange isn't raised here.
IInventoryCell* Inventories::GetFreeCell(IInventoryStack& stack) {
    MergeIntoStacks(stack);
    if (stack.IsEmpty()) return nullptr;
    IInventoryCell* cell = FindEmptyCell(stack);
    if (!cell) CallInventoriesChanged();
    return cell;
}

bool Inventories::CheckMerge(const IInventoryStack& stack) const {
    const auto takesAll = [&](const IInventoryCell& cell) {
        if (cell.IsEmpty() || !cell.Check(stack) || cell.Stack()->Id() != stack.Id()) return false;
        // One cell must have room for the whole amount; room isn't added up over cells. At 15 of
        // 20, a stack of 5 passes and one of 6 does not.
        return cell.Stack()->MaxAmount() - cell.Stack()->GetAmount() >= stack.GetAmount();
    };
    return FindCell(takesAll) != nullptr;
}

// For wood with a maximum of 20, a cell with 15 wood, an empty cell and a cell with stone give 5 +
// 20 + 0 = 25. A cell that refuses the stack counts as 0 even when empty.
int Inventories::StackAmountFreeSpace(const IInventoryStack& stack) const {
    return Sum([&](const IInventoryCell& cell) {
        if (!cell.Check(stack)) return 0;
        if (cell.IsEmpty()) return stack.MaxAmount();
        if (cell.Stack()->Id() != stack.Id()) return 0;
        // The factor 1.0 makes this a subtraction of doubles, which can't overflow int before the
        // result is truncated.
        return TruncateToInt(1.0 * cell.Stack()->MaxAmount() - cell.Stack()->GetAmount());
    });
}

int Inventories::StackAmount(std::string_view stackId) const {
    return Sum([&](const IInventoryCell& cell) {
        return cell.IsEmpty() || cell.Stack()->Id() != stackId ? 0 : cell.Stack()->GetAmount();
    });
}

void Inventories::RemoveStackAmount(std::string_view stackId, int amount) {
    CallInventoriesChange();
    FindCell([&](IInventoryCell& cell) {
        if (cell.IsEmpty() || cell.Stack()->Id() != stackId) return false;
        const int held = cell.Stack()->GetAmount();
        // An amount equal to `held` takes the branch below, so the stack leaves its cell instead
        // of staying there with 0 units. Taking 30 from stacks of 20 and 15 removes the first,
        // carries 10 on and leaves 5 in the second.
        if (amount < held) {
            cell.Stack()->ChangeAmount(-amount);
            return true;
        }
        cell.Remove();
        amount -= held;
        return false;
    });
    CallInventoriesChanged();
}

bool Inventories::CheckRemoveStack(int inventoryIndex, int cellIndex) const {
    // Null means that there is no destination cell; a drag passes the other cell instead.
    return GetCell(*this, inventoryIndex, cellIndex).CheckRemove(nullptr);
}

void Inventories::RemoveStack(int inventoryIndex, int cellIndex) {
    CallInventoriesChange();
    GetCell(*this, inventoryIndex, cellIndex).Remove();
    CallInventoriesChanged();
}

void Inventories::RemoveStack(const IInventoryStack& stack) {
    CallInventoriesChange();
    // Looked up after the event, since a handler may have taken the stack out by then.
    IInventoryCell* cell = FindCellWithStack(stack);
    if (!cell) return;
    cell->Remove();
    CallInventoriesChanged();
}

void Inventories::ClearCells() {
    CallInventoriesChange();
    FindCell([](IInventoryCell& cell) {
        cell.Remove();
        return false;
    });
    CallInventoriesChanged();
}

// A single unit can't be split, as its half would be 0.
bool Inventories::CheckSplit(int inventoryIndex, int cellIndex) const {
    const IInventoryCell& cell = GetCell(*this, inventoryIndex, cellIndex);
    return !cell.IsEmpty() && cell.IsReadable() && cell.IsWritable() &&
           FindEmptyWritableCell(*cell.Stack()) && cell.Stack()->GetAmount() > 1;
}

void Inventories::Split(int inventoryIndex, int cellIndex) {
    CallInventoriesChange();
    // A handler may have used the stack up: a workbench consumes its material now.
    if (CheckSplit(inventoryIndex, cellIndex)) {
        IInventoryStack& stack = *GetCell(*this, inventoryIndex, cellIndex).Stack();
        // Not null, because CheckSplit has just found such a cell and nothing has changed since.
        IInventoryCell* target = FindEmptyWritableCell(stack);
        const int amount = stack.GetAmount();
        // Cloned before the amount changes, so both start with the full amount. For 15 units, the
        // original loses 7 and keeps 8, and the clone loses 8 and keeps 7.
        const Owned<IInventoryStack> half = stack.Clone();
        stack.ChangeAmount(-(amount / 2));
        half->ChangeAmount(amount / 2 - amount);
        target->Add(*half);
    }
    CallInventoriesChanged();
}

bool Inventories::CheckDragItemTo(int fromInventoryIndex, int fromCellIndex, const Inventories& toInventories,
                                  int toInventoryIndex, int toCellIndex) const {
    const IInventoryCell& from = GetCell(*this, fromInventoryIndex, fromCellIndex);
    const IInventoryCell& to = GetCell(toInventories, toInventoryIndex, toCellIndex);
    if (from.IsEmpty() || !from.IsReadable() || !to.IsWritable() || !to.Check(*from.Stack())) return false;
    if (!from.CheckRemove(&to)) return false;
    if (to.IsEmpty()) return true;
    // From here the target is occupied. Its stack must be able to leave for `from` and be accepted
    // there, even if the two would merge.
    if (!to.CheckRemove(&from) || !from.Check(*to.Stack())) return false;
    // A merge needs nothing more. A swap also carries the target's stack back, so the target must
    // be readable and the source writable.
    return to.Stack()->CheckMerge(*from.Stack()) || (to.IsReadable() && from.IsWritable());
}

void Inventories::DragItemTo(int fromInventoryIndex, int fromCellIndex, Inventories& toInventories,
                             int toInventoryIndex, int toCellIndex, bool create) {
    const bool isOther = &toInventories != this;
    // Recorded before the events: a swap is allowed only if the target was occupied when the drag
    // began. If a handler fills an empty target with something that doesn't merge, the dragged
    // stack stays where it is.
    const bool isSwap = !GetCell(toInventories, toInventoryIndex, toCellIndex).IsEmpty();
    CallInventoriesChange();
    if (isOther) toInventories.CallInventoriesChange();
    // A handler may have used the stack up or filled the empty cell: a workbench catches up on its production
    // now.
    IInventoryCell& from = GetCell(*this, fromInventoryIndex, fromCellIndex);
    IInventoryCell& to = GetCell(toInventories, toInventoryIndex, toCellIndex);
    if (!from.IsEmpty() && !to.IsEmpty() && to.Stack()->CheckMerge(*from.Stack())) {
        to.Stack()->Merge(*from.Stack());
        // Dragging 5 onto 18 of 20 leaves 3. With `create`, Add tries to place them elsewhere in
        // the other container; if it can't, what is left stays in the source cell.
        const bool isMoved = from.IsEmpty() || from.Stack()->IsEmpty() ||
                             (isOther && create && toInventories.Add(*from.Stack()));
        // Add stored a copy of the remainder, so the source must go or the units would exist
        // twice.
        if (isMoved) RemoveStack(fromInventoryIndex, fromCellIndex);
    } else if (!from.IsEmpty() && (isSwap || to.IsEmpty())) {
        // A full backpack would spill into the cells of the exchange while it comes off.
        if (from.CheckRemove(&to) && (to.IsEmpty() || to.CheckRemove(&from))) Exchange(from, to);
    }
    CallInventoriesChanged();
    if (isOther) toInventories.CallInventoriesChanged();
}

int Inventories::CellsCount() const {
    return Sum([](const IInventoryCell&) { return 1; });
}
int Inventories::CellsCount(const IInventoryStack& stack) const {
    return Sum([&](const IInventoryCell& cell) { return cell.Check(stack); });
}
int Inventories::OccupiedCellsCount() const {
    return Sum([](const IInventoryCell& cell) { return !cell.IsEmpty(); });
}
int Inventories::OccupiedCellsCount(const IInventoryStack& stack) const {
    return Sum([&](const IInventoryCell& cell) { return !cell.IsEmpty() && cell.Check(stack); });
}
// Counts within one part and throws for an invalid index, unlike the overloads that walk the whole
// container.
int Inventories::OccupiedCellsCount(int inventoryIndex) const {
    const auto& cells = PartAt(*this, inventoryIndex).Cells();
    return static_cast<int>(std::ranges::count_if(cells, [](const auto& cell) { return !cell->IsEmpty(); }));
}

std::vector<IInventoryStack*> Inventories::FindStacks(std::string_view itemTag,
                                                      std::span<const std::string> ignoreTags) const {
    std::vector<IInventoryStack*> stacks;
    FindCell([&](const IInventoryCell& cell) {
        if (cell.IsEmpty() || !cell.Stack()->HasTag(itemTag)) return false;
        // Two kinds of tag meet here: `itemTag` belongs to the stack, `ignoreTags` to the cell. A
        // cell that isn't a TagInventoryCell is not skipped.
        const auto* tagCell = ignoreTags.empty() ? nullptr : dynamic_cast<const TagInventoryCell*>(&cell);
        const bool isIgnored = tagCell && std::ranges::find(ignoreTags, tagCell->Tag()) != ignoreTags.end();
        if (!isIgnored) stacks.push_back(cell.Stack());
        return false;
    });
    return stacks;
}

}  // namespace game
