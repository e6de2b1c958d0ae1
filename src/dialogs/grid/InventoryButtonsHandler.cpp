/*
 * Turns the events of the view model and the clicks on the buttons into changes of the
 * inventories. Events name a cell, which is resolved to its view; the view knows its inventories,
 * part and cell index, and these address the actual move, split or removal. The selection decides
 * which buttons are enabled, and the actions check their conditions again when they run.
 * `_draggedView` links the drag events: it is set at the beginning, read on the drop and cleared
 * at the end, so a drop has to arrive before the end of its drag. Dispose must be called to undo
 * the subscriptions and a drag in progress.
 */
#include "dialogs/grid/InventoryButtonsHandler.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "builder/scene/BuilderController.h"
#include "builder/ui/BuilderUiController.h"
#include "dialogs/common/LabelNotifyController.h"
#include "dialogs/frame/InventoryUiController.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/Inventories.h"
#include "inventory/cells/EquipInventoryCell.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/Log.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Device.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

// Null stands for a missing view as well as for an empty cell, which spares the callers a second
// test.
IInventoryStack* StackOf(const InventoryCellController* view) {
    return view ? view->Cell().Stack() : nullptr;
}

}  // namespace

InventoryButtonsHandler::InventoryButtonsHandler(GameManager& manager, ISceneController& scene,
                                                 InventoryUiController& inventoryUi,
                                                 Inventories* lootInventories, bool doubleClick)
    : _manager(manager),
      _container(inventoryUi.Container),
      _viewModel(inventoryUi.InventoryViewModel()),
      _character(manager.Player()->Character()),
      _scene(scene),
      _lootInventories(lootInventories),
      _confirmDeleteDialog(&*manager.ModelView.DialogsModel.OverlayDialogs()->ConfirmDeleteDialog) {
    _subscriptions.Add<&InventoryButtonsHandler::OnDeleteDialogClose>(_confirmDeleteDialog->OnClose, this);
    _subscriptions.Add<&InventoryButtonsHandler::CallDelete>(_container.DeleteButton.Button->Clicked, this);
    _subscriptions.Add<&InventoryButtonsHandler::CallSplit>(_container.SplitButton.Button->Clicked, this);
    _subscriptions.Add<&InventoryButtonsHandler::CallUse>(_container.UseButton.Button->Clicked, this);
    // The button is optional and needs loot to take from, so both are tested here and again in
    // UpdateTakeAllButton.
    if (lootInventories && _container.TakeAllButton.Button)
        _subscriptions.Add<&InventoryButtonsHandler::CallTakeAll>(_container.TakeAllButton.Button->Clicked,
                                                                  this);

    _subscriptions.Add<&InventoryButtonsHandler::OnResourceChanged>(_viewModel.ResourceChanged.Selected,
                                                                    this);
    _subscriptions.Add<&InventoryButtonsHandler::OnSelected>(_viewModel.CurrentSelected.Selected, this);
    if (doubleClick)
        _subscriptions.Add<&InventoryButtonsHandler::HandleDoubleClick>(
            _viewModel.CurrentDoubleClick.Selected, this);
    _subscriptions.Add<&InventoryButtonsHandler::OnDragBegin>(_viewModel.CurrentDragBegin.Selected, this);
    _subscriptions.Add<&InventoryButtonsHandler::HandleDragEnd>(_viewModel.CurrentDragEnd.Selected, this);
    _subscriptions.Add<&InventoryButtonsHandler::OnDrag>(_viewModel.CurrentDrag.Selected, this);
    _subscriptions.Add<&InventoryButtonsHandler::HandleDrop>(_viewModel.CurrentDrop.Selected, this);
    // The scroll handlers follow LootScroll without a test, which is why they are subscribed only
    // if it exists.
    if (_container.LootScroll) {
        _subscriptions.Add<&InventoryButtonsHandler::OnScrollBegin>(_viewModel.ScrollDragBegin.Selected,
                                                                    this);
        _subscriptions.Add<&InventoryButtonsHandler::OnScroll>(_viewModel.ScrollDrag.Selected, this);
        _subscriptions.Add<&InventoryButtonsHandler::OnScrollEnd>(_viewModel.ScrollDragEnd.Selected, this);
    }
    // Brings the buttons into their first state, since the events report changes only.
    OnSelected();
    UpdateTakeAllButton();
}

void InventoryButtonsHandler::Dispose() {
    ResetDrag();
    _container.LabelNotifyController->Dispose();
    // Cleared while OnSelected is still subscribed, so that the highlight goes and the buttons are
    // switched off.
    _viewModel.CurrentSelected.SetItem(nullptr);
    // The question would outlive the item that it asks about, for one when the player dies.
    if (_confirmDeleteDialog->IsShow()) _confirmDeleteDialog->Hide();
    _subscriptions.Clear();
}

// Selection and button states.

InventoryCellController* InventoryButtonsHandler::SelectedView() const {
    return _viewModel.FindView(_viewModel.CurrentSelected.Item().Get());
}

void InventoryButtonsHandler::OnSelected() {
    InventoryCellController* view = SelectedView();
    UpdateDeleteButton();
    const bool canUse = CheckUseButtonActive(view);
    _container.UseButton.ChangeInteractable(canUse);
    // A usable view is known to hold a stack, so its id can be read here. Otherwise the button
    // falls back to its general caption.
    _container.UseButton.ButtonLabel->SetText(
        TextHelper::Translate(canUse ? ItemView(_manager, StackOf(view)->Id()).UseBehaviourButtonText()
                                     : "ui_inventory_use_button"));
    UpdateSplitButton(view);

    // The old highlight is removed before the new one is set. In the other order, selecting the
    // same cell twice would leave it without one.
    if (_selectedView) _selectedView->ResetBackground();
    _selectedView = view;
    if (view) view->SetSelect(true);
}

void InventoryButtonsHandler::OnResourceChanged() {
    UpdateSplitButton(SelectedView());
    // The item may be used up or become fixed while the question is open; the question is then
    // withdrawn.
    if (!UpdateDeleteButton() && _confirmDeleteDialog->IsShow()) _confirmDeleteDialog->Hide();
}

// Also returns the state, so that callers can refresh the button and test the selection in one
// step.
bool InventoryButtonsHandler::UpdateDeleteButton() {
    const InventoryCellController* view = SelectedView();
    const bool canDelete = StackOf(view) && view->Cell().CheckRemove(nullptr);
    _container.DeleteButton.ChangeInteractable(canDelete);
    return canDelete;
}

void InventoryButtonsHandler::UpdateSplitButton(const InventoryCellController* view) {
    _container.SplitButton.ChangeInteractable(
        view && view->Inventories().CheckSplit(view->InventoryIndex(), view->InventoryCell()));
}

void InventoryButtonsHandler::UpdateTakeAllButton() {
    if (_lootInventories && _container.TakeAllButton.Button)
        _container.TakeAllButton.ChangeInteractable(!_lootInventories->IsEmpty());
}

// Decides by the item's behaviour. "use" depends on the stack alone, "build" needs the player's
// own bag and the home location in a battle scene, and "equip" needs a cell that would accept the
// item. An empty cell or another behaviour leaves the button off.
bool InventoryButtonsHandler::CheckUseButtonActive(const InventoryCellController* view) const {
    const IInventoryStack* stack = StackOf(view);
    if (!stack) return false;
    const std::string& behaviour = ItemView(_manager, stack->Id()).UseBehaviour();
    if (behaviour == "use") return stack->Useable();
    if (behaviour == "build") {
        const auto* battle = dynamic_cast<BattleController*>(&_scene);
        return battle && &view->Inventories() == &_character.Inventories() &&
               battle->BattleUiModelView.LocationSelection.Item() == LocationState::HomeLocationState;
    }
    // An item that is already worn cannot be equipped again.
    if (behaviour != "equip" || dynamic_cast<EquipInventoryCell*>(&view->Cell())) return false;
    const InventoryCellController* target = FindEquipInventoryCell(*stack);
    return target && CheckDrag(*view, *target);
}

// The character chooses the cell, but the result is null as well if no view shows that cell.
InventoryCellController* InventoryButtonsHandler::FindEquipInventoryCell(const IInventoryStack& stack) const {
    const TagInventoryCell* cell = _character.FindEquipInventoryCell(stack);
    return cell ? _viewModel.FindView(cell) : nullptr;
}

// Buttons.

void InventoryButtonsHandler::CallUse() {
    PlayClickSound(_manager);
    const InventoryCellController* view = SelectedView();
    if (!StackOf(view)) return;
    const std::string& behaviour = ItemView(_manager, StackOf(view)->Id()).UseBehaviour();
    // Equipping stays possible while IsDefecating holds; using and building do not.
    if (behaviour == "equip") {
        StackEquipBehaviour(*view);
    } else if (behaviour == "use" && !IsDefecating()) {
        UseStack(*view);
    } else if (behaviour == "build" && !IsDefecating()) {
        BuildStack(view->Cell());
    }
    UpdateTakeAllButton();
}

// True from the moment the need is full, before the action begins, and for as long as the action
// runs. With a maximum of 100, an amount of 100 is enough by itself, while 99 counts only during
// the action.
bool InventoryButtonsHandler::IsDefecating() const {
    auto& need = _character.Stats().Get<ConsumableResource>("defecate");
    return need.Amount() >= need.Maximum() || _character.Actions().Peek().Type() == "defecate";
}

void InventoryButtonsHandler::UseStack(const InventoryCellController& view) {
    const IInventoryStack& stack = *StackOf(&view);
    if (!stack.Useable()) return;
    // A refusal is shown as a notice and returns before Use, so the item is not spent.
    if (const std::string_view refusal = UseRefusal(_manager, stack, view.Inventories()); !refusal.empty())
        return _container.LabelNotifyController->Show(TextHelper::Translate(refusal));
    // Fetched before Use, which may take the last piece of the stack. The name and the sound below
    // come from this view, and `stack` is not touched again.
    const InventoryStackView& item = ItemView(_manager, stack.Id());
    stack.UseBehaviour().Use(*_manager.Player(), _character, view.Inventories());
    ShowFloatingText(_manager, view.Object()->Position(),
                     FillText("-1 {0}", TextHelper::Translate(item.Name())), 0, NotifyHudType::Neutral);
    if (!item.SoundUse().empty()) _manager.SoundManager->PlaySound(item.SoundUse());
}

void InventoryButtonsHandler::BuildStack(IInventoryCell& cell) {
    // The cast throws if the scene is not a BattleController. CheckUseButtonActive enables the
    // button for a building item only in such a scene.
    auto& battle = dynamic_cast<BattleController&>(_scene);
    _manager.ModelView.DialogsModel.Dialogs()->HideDialog();
    battle.BattleUiModelView.UiSelection.SetItem(UiState::Builder);
    battle.BuilderController->ChangeBuilderMode(true);
    battle.BattleUiController->Container.BuilderUiController->SetEnableInventory(cell);
}

void InventoryButtonsHandler::StackEquipBehaviour(const InventoryCellController& view) {
    const InventoryCellController* target = FindEquipInventoryCell(*StackOf(&view));
    // The equipment may have changed since the button was enabled, so the move is checked once
    // more.
    if (!target || !CheckDrag(view, *target)) return;
    view.Inventories().DragItemTo(view.InventoryIndex(), view.InventoryCell(), target->Inventories(),
                                  target->InventoryIndex(), target->InventoryCell(), true);
    _manager.SoundManager->PlaySound("sounds_other_take_loot");
}

void InventoryButtonsHandler::CallSplit() {
    PlayClickSound(_manager);
    const InventoryCellController* view = SelectedView();
    if (!view || !view->Inventories().CheckSplit(view->InventoryIndex(), view->InventoryCell())) return;
    view->Inventories().Split(view->InventoryIndex(), view->InventoryCell());
    // The half that remains may be too small for another split.
    UpdateSplitButton(SelectedView());
}

void InventoryButtonsHandler::CallDelete() {
    PlayClickSound(_manager);
    // Only asks. The removal follows in OnDeleteDialogClose, and a second click does not ask
    // again.
    if (SelectedView() && !_confirmDeleteDialog->IsShow()) _confirmDeleteDialog->Ask();
}

void InventoryButtonsHandler::OnDeleteDialogClose(bool confirmed) {
    // The item can vanish while the player hesitates. UpdateDeleteButton confirms that a removable
    // stack is still selected, which the dereference below relies on.
    if (!confirmed || !UpdateDeleteButton()) return;
    const InventoryCellController& view = *SelectedView();
    view.Inventories().RemoveStack(view.InventoryIndex(), view.InventoryCell());
    UpdateTakeAllButton();
}

void InventoryButtonsHandler::CallTakeAll() {
    PlayClickSound(_manager);
    if (!_lootInventories) return;
    Inventories& loot = *_lootInventories;
    // Counts pieces, not stacks. If 4 pieces of a single stack fit, that is enough to suppress the
    // notice about a full bag.
    int moved = 0;
    // A stack that does not fit does not end the loop, because a later one may still find room.
    for (int part = 0; part < std::ssize(loot.InventoryParts()); ++part) {
        for (int cell = 0; cell < loot.InventoryParts()[part]->Size(); ++cell)
            moved += MoveStack(loot, part, cell, _character.Inventories());
    }
    if (moved == 0)
        _container.LabelNotifyController->Show(TextHelper::Translate("ui_notify_inventory_is_full"));
    UpdateTakeAllButton();
    OnTakeAll.Raise();
}

// Returns the number of pieces moved. Add lowers the amount of the stack by what it could place
// and returns false if something is left: of 10 pieces with room for 4, the source keeps 6 and the
// result is 4. If all 10 fit, the source cell is cleared and the result is 10. The amount has to
// be read before Add for this.
int InventoryButtonsHandler::MoveStack(Inventories& from, int inventoryIndex, int cellIndex,
                                       Inventories& to) {
    IInventoryStack* stack = from.InventoryParts()[inventoryIndex]->Cells()[cellIndex]->Stack();
    if (!stack) return 0;
    const int amount = stack->GetAmount();
    if (!to.Add(*stack)) return amount - stack->GetAmount();
    from.RemoveStack(inventoryIndex, cellIndex);
    return amount;
}

// Double tap.

void InventoryButtonsHandler::HandleDoubleClick() {
    InventoryCellController* view = _viewModel.FindView(_viewModel.CurrentDoubleClick.Item().Get());
    if (StackOf(view)) OnDoubleClick(*view);
}

void InventoryButtonsHandler::OnDoubleClick(InventoryCellController& view) {
    Inventories& bag = _character.Inventories();
    // An item from the bag goes to the loot, and any other item goes into the bag. The first case
    // needs a handler that was created with loot inventories.
    MoveOnDoubleClick(view, &view.Inventories() == &bag ? *_lootInventories : bag);
}

void InventoryButtonsHandler::MoveOnDoubleClick(const InventoryCellController& view, Inventories& to) {
    // A failed move is logged and reported with the path of the cell, and the dialog carries on.
    try {
        MoveStack(view.Inventories(), view.InventoryIndex(), view.InventoryCell(), to);
    } catch (const std::exception& error) {
        const std::string name = std::string("OnDoubleClick: ") + error.what();
        LogError(name);
        _manager.Services().device->errorReports->Report(name, view.Object()->Path());
    }
    UpdateTakeAllButton();
}

// Drag and drop.

void InventoryButtonsHandler::OnDragBegin() {
    InventoryCellController* view = _viewModel.FindView(_viewModel.CurrentDragBegin.Item().Get());
    // A drag that begins on an empty cell leaves `_draggedView` unset, and the drop and the end of
    // the drag then do nothing to the items.
    if (!StackOf(view)) return;
    _draggedView = view;
    _container.DragAndDropCellController->Init(view->Container);
    _container.DragAndDropCellController->SetActive(true);
    // The cell is disabled while its icon travels; ResetDrag enables it again.
    view->SetEnabled(false);
}

void InventoryButtonsHandler::OnDrag() {
    _container.DragAndDropCellController->MoveTo(_viewModel.CurrentDrag.Item().position);
}

void InventoryButtonsHandler::HandleDrop() {
    InventoryCellController* target = _viewModel.FindView(_viewModel.CurrentDrop.Item().Get());
    // The stack is tested again, as it may have been used up during the drag.
    if (target && _draggedView && StackOf(_draggedView.Get())) OnDrop(*_draggedView, *target);
}

void InventoryButtonsHandler::OnDrop(InventoryCellController& source, InventoryCellController& target) {
    CheckDrag(source, target) ? DropItem(source, target, true) : ExplainRefusal(source, target);
}

/// A worn backpack neither comes off nor makes way for another bag until it is empty.
void InventoryButtonsHandler::ExplainRefusal(const InventoryCellController& source,
                                             const InventoryCellController& target) {
    // The first case is a source that cannot be taken off, the second a target that cannot be
    // taken off although the dragged item would fit its cell. Dropping an item onto its own cell
    // gives no notice, nor does any other refusal.
    const bool isBackpackFull =
        &source != &target &&
        (!source.Cell().CheckRemove(nullptr) ||
         (!target.Cell().CheckRemove(nullptr) && target.Cell().Check(*StackOf(&source))));
    if (isBackpackFull)
        _container.LabelNotifyController->Show(TextHelper::Translate("ui_notify_bag_not_empty"));
}

bool InventoryButtonsHandler::CheckDrag(const InventoryCellController& source,
                                        const InventoryCellController& target) {
    return source.Inventories().CheckDragItemTo(source.InventoryIndex(), source.InventoryCell(),
                                                target.Inventories(), target.InventoryIndex(),
                                                target.InventoryCell());
}

void InventoryButtonsHandler::DropItem(InventoryCellController& source, InventoryCellController& target,
                                       bool create) {
    // Id and amount are copied, because the stack may be merged, moved or gone after the drag.
    const std::string stackId = StackOf(&source)->Id();
    const int amount = StackOf(&source)->GetAmount();
    source.Inventories().DragItemTo(source.InventoryIndex(), source.InventoryCell(), target.Inventories(),
                                    target.InventoryIndex(), target.InventoryCell(), create);
    const IInventoryStack* rest = StackOf(&source);
    // What is left counts only if it is the same item. Of 10 pieces with 3 left, 7 were moved; if
    // the cell is empty or now holds a different item after a swap, all 10 were.
    const int left = rest && rest->Id() == stackId ? rest->GetAmount() : 0;
    CallItemDroped(source.Inventories(), target.Inventories(), stackId, amount - left);
    // The selection follows the item to its new cell.
    _viewModel.CurrentSelected.SetItem(&target.Cell());
    UpdateTakeAllButton();
}

void InventoryButtonsHandler::HandleDragEnd() {
    // Remembered first, since ResetDrag clears `_draggedView`.
    const bool wasDragging = bool(_draggedView);
    ResetDrag();
    InventoryCellController* view = _viewModel.FindView(_viewModel.CurrentDragEnd.Item().Get());
    if (wasDragging && view) OnDragEnd(*view);
}

// Works without a drag too, as Dispose calls it at any time. The exchange empties the member, so a
// second call does not enable the cell again.
void InventoryButtonsHandler::ResetDrag() {
    if (const auto view = std::exchange(_draggedView, nullptr)) view->SetEnabled(true);
    _container.DragAndDropCellController->SetActive(false);
}

void InventoryButtonsHandler::OnScrollBegin() {
    // The list gets a local copy, so whatever it does to the event does not reach the view model.
    // The same holds for the two handlers below.
    PointerEvent event = _viewModel.ScrollDragBegin.Item();
    _container.LootScroll->OnBeginDrag(event);
}

void InventoryButtonsHandler::OnScroll() {
    PointerEvent event = _viewModel.ScrollDrag.Item();
    _container.LootScroll->OnDrag(event);
}

void InventoryButtonsHandler::OnScrollEnd() {
    PointerEvent event = _viewModel.ScrollDragEnd.Item();
    _container.LootScroll->OnEndDrag(event);
}

}  // namespace game
