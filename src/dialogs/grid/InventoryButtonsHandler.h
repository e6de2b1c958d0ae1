#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"

#include <string>

namespace game {

class CharacterModel;
class ConfirmDeleteDialog;
class GameManager;
class Inventories;
class IInventoryCell;
class IInventoryStack;
class ISceneController;
class InventoryCellController;
class InventoryUiController;
class InventoryViewModel;
struct InventoryUiContainer;

/// Turns the gestures on the view model and the bag's buttons into inventory operations, and keeps those
/// buttons in step with the selection. A dialog owns one for each showing.
class InventoryButtonsHandler : public Tracked {
 public:
    /// `lootInventories`: the other side of a double tap and the source of "take all"; may be null.
    InventoryButtonsHandler(GameManager& manager, ISceneController& scene, InventoryUiController& inventoryUi,
                            Inventories* lootInventories, bool doubleClick);
    virtual ~InventoryButtonsHandler() = default;
    virtual void Dispose();

    void CallDelete();
    void CallSplit();
    void CallUse();
    void CallTakeAll();
    void OnDeleteDialogClose(bool confirmed);
    /// Ends a drag in progress without a drop.
    void ResetDrag();

    void CallItemDroped(Inventories& from, Inventories& to, const std::string& stackId, int amount) {
        ItemDroped.Raise(from, to, stackId, amount);
    }
    /// An item was dropped: from, to, the item id and the amount that left the source cell.
    Event<Inventories&, Inventories&, const std::string&, int> ItemDroped;
    /// After every "take all", whatever it moved.
    Event<> OnTakeAll;

 protected:
    // Each takes the view of the cell. The last two also take null.
    virtual void OnDoubleClick(InventoryCellController& view);
    virtual void OnDrop(InventoryCellController& source, InventoryCellController& target);
    virtual void OnDragEnd(InventoryCellController&) {}  ///< after the drag icon is hidden
    virtual void UpdateSplitButton(const InventoryCellController* view);
    virtual bool CheckUseButtonActive(const InventoryCellController* view) const;

    static bool CheckDrag(const InventoryCellController& source, const InventoryCellController& target);
    void DropItem(InventoryCellController& source, InventoryCellController& target, bool create);
    /// Moves as much of the cell's stack as fits; returns that amount.
    static int MoveStack(Inventories& from, int inventoryIndex, int cellIndex, Inventories& to);
    /// The same for a double tap, which reports its errors.
    void MoveOnDoubleClick(const InventoryCellController& view, Inventories& to);
    /// Moves the stack into its equipment cell.
    void StackEquipBehaviour(const InventoryCellController& view);
    InventoryCellController* FindEquipInventoryCell(const IInventoryStack& stack) const;
    void ExplainRefusal(const InventoryCellController& source, const InventoryCellController& target);
    void UpdateTakeAllButton();

    GameManager& _manager;
    const InventoryUiContainer& _container;
    InventoryViewModel& _viewModel;
    CharacterModel& _character;

 private:
    InventoryCellController* SelectedView() const;
    bool IsDefecating() const;
    void UseStack(const InventoryCellController& view);
    void BuildStack(IInventoryCell& cell);
    bool UpdateDeleteButton();

    void OnSelected();
    void OnResourceChanged();
    void HandleDoubleClick();
    void OnDragBegin();
    void OnDrag();
    void HandleDrop();
    void HandleDragEnd();
    void OnScrollBegin();
    void OnScroll();
    void OnScrollEnd();

    ISceneController& _scene;
    Handle<Inventories> _lootInventories;
    Handle<ConfirmDeleteDialog> _confirmDeleteDialog;
    Handle<InventoryCellController> _selectedView, _draggedView;
    Subscriptions _subscriptions;
};

}  // namespace game
