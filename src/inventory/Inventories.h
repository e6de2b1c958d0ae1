#pragma once

#include "inventory/IInventories.h"

namespace game {

/// The one kind of container. Its owner embeds its save node and saves on InventoryChanged.
class Inventories : public IInventories {
 public:
    /// `character`: the owner; null for chests and other containers. Throws for an inventory or item that the
    /// design data no longer has. Saved parts are keyed "0", "1" … in order.
    Inventories(IEntity* character, const NodePtr& save);

    const std::vector<Owned<Inventory>>& InventoryParts() const override { return _parts; }
    /// The save key of each part, in the order of `InventoryParts`.
    const std::vector<std::string>& InventoryPartsForSave() const { return _saveKeys; }
    void AddInventory(Owned<Inventory> inventory) override;
    bool CheckRemoveInventory(int index) const override;
    void RemoveInventory(int index) override;

    bool Add(IInventoryStack& stack) override;
    IInventoryCell* GetFreeCell(IInventoryStack& stack) override;
    bool CheckMerge(const IInventoryStack& stack) const override;
    int StackAmountFreeSpace(const IInventoryStack& stack) const override;

    int StackAmount(std::string_view stackId) const override;
    void RemoveStackAmount(std::string_view stackId, int amount) override;
    bool CheckRemoveStack(int inventoryIndex, int cellIndex) const override;
    void RemoveStack(int inventoryIndex, int cellIndex) override;
    void RemoveStack(const IInventoryStack& stack) override;
    void ClearCells() override;

    bool CheckSplit(int inventoryIndex, int cellIndex) const override;
    void Split(int inventoryIndex, int cellIndex) override;
    bool CheckDragItemTo(int fromInventoryIndex, int fromCellIndex, const IInventories& toInventories,
                         int toInventoryIndex, int toCellIndex) const override;
    void DragItemTo(int fromInventoryIndex, int fromCellIndex, IInventories& toInventories,
                    int toInventoryIndex, int toCellIndex, bool create) override;

    int CellsCount() const override;
    int CellsCount(const IInventoryStack& stack) const override;
    int OccupiedCellsCount() const override;
    int OccupiedCellsCount(const IInventoryStack& stack) const override;
    int OccupiedCellsCount(int inventoryIndex) const override;

    /// {save key: the save node of the part}
    const LiveNode& Node() const override { return _node; }

 private:
    std::vector<IInventoryStack*> FindStacks(std::string_view itemTag,
                                             std::span<const std::string> ignoreTags) const override;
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
