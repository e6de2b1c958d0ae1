/*
 * Draws one inventory cell and turns pointer input on it into items set on the shared view model,
 * whose listeners do the work. Init ties the view to a cell and subscribes to its stack events, so
 * a changed stack leads to UpdateCell, which rebuilds the stack view; Dispose undoes this and
 * allows another Init. A press can become a tooltip, a tap, a list scroll or an item drag. The
 * view model's DragSource and the static _scrolling keep those drags from overlapping between
 * views. The last class places the icon that follows an item drag.
 */
#include "dialogs/grid/InventoryCellController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/Factory.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "dialogs/grid/StackControllers.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/extensions/Vector2Extension.h"

namespace game {
namespace {

constexpr float LongPressTime = 0.2f;   // seconds
constexpr double DoubleTapTime = 0.25;  // seconds
constexpr int MaxCellsWithoutScrolling = 16;
constexpr float ScrollCone = 20;  // degrees to either side of the vertical

// Zero and 180 degrees both lie on the vertical, and the range wraps at 360, hence three tests:
// 350 passes the second, 165 the third, and 90 fails them all.
bool IsVertical(Vector2 movement) {
    const float angle = Vector2Extension::Angle(movement);
    return angle <= ScrollCone || angle >= 360 - ScrollCone || std::abs(angle - 180) <= ScrollCone;
}

}  // namespace

void InventoryCellContainer::Read(Fields& fields) {
    Root = fields.Object();
    Transform = Root->Find<RectTransform>();
    fields.Need("icon", Icon);
    fields.Need("background", Background);
    fields.Need("broken", Broken);
    fields.Need("durability", DurabilityGo);
    fields.Need("durabilityBar", DurabilityBar);
    fields.Need("countLabel", CountLabel);
    fields.Get("highlight", Highlight);
    fields.Get("iconDefaultSprite", IconDefaultSprite);
    fields.Get("defaultLabel", DefaultLabel);
    fields.Need("activeSprite", ActiveSprite);
    fields.Need("blockedSprite", BlockedSprite);
    fields.Need("inactiveSprite", InactiveSprite);
    fields.Need("inactiveSpecialSprite", InactiveSpecialSprite);
    fields.Need("highlightSprite", HighlightSprite);
}

InventoryCellController::InventoryCellController() = default;
InventoryCellController::~InventoryCellController() = default;

void InventoryCellController::OnCreate() {
    Container.Icon->SetSprite(Container.IconDefaultSprite);
    Container.Icon->SetEnabled(Container.IconDefaultSprite != nullptr);
}

void InventoryCellController::Init(GameManager& manager, InventoryViewModel& viewModel,
                                   game::Inventories& inventories, IInventoryCell& cell, int inventoryIndex,
                                   int cellIndex) {
    // _viewModel doubles as the mark of a bound view. Returning here keeps a second call from
    // subscribing twice or leaving a stale entry in Slots; to change the cell, call Dispose first.
    if (IsInitialized()) return;
    _manager = &manager;
    _viewModel = &viewModel;
    _inventories = &inventories;
    _cell = &cell;
    _inventoryIndex = inventoryIndex;
    _cellIndex = cellIndex;
    viewModel.Slots[&cell] = this;

    _subscriptions.Add<&InventoryCellController::UpdateCell>(cell.StackAdded, this);
    _subscriptions.Add<&InventoryCellController::UpdateCell>(cell.StackRemoved, this);
    _subscriptions.Add<&InventoryCellController::OnAnyDragBegin>(viewModel.CurrentDragBegin.Selected, this);
    _subscriptions.Add<&InventoryCellController::ResetHithligth>(viewModel.CurrentDragEnd.Selected, this);
    UpdateCell();
    // The bag exceeds the limit with a backpack, but lies in no list: its items must still move up and down.
    _scrollEnabled = inventories.CellsCount() > MaxCellsWithoutScrolling && Object()->FindAbove<ScrollList>();
}

void InventoryCellController::Bind(GameManager& manager, InventoryViewModel& viewModel,
                                   game::Inventories& inventories, int inventoryIndex, int cellIndex) {
    IInventoryCell& cell = *inventories.InventoryParts().at(inventoryIndex)->Cells().at(cellIndex);
    Init(manager, viewModel, inventories, cell, inventoryIndex, cellIndex);
    // This must follow Init: ResetBackground does nothing while _active is false, so a view that
    // was blocked gets its normal background only here.
    SetActive(true);
}

void InventoryCellController::Dispose() {
    if (!IsInitialized()) return;
    // Subscriptions go first so that the drag end raised by CancelGestures does not come back to a
    // view that is being unbound. _viewModel is cleared last because the steps between still use
    // it.
    _subscriptions.Clear();
    CancelGestures();
    if (IsSelected()) _viewModel->CurrentSelected.SetItem(nullptr);
    _viewModel->Slots.erase(_cell);
    DisposeStackView();
    _wantedItem.clear();
    _viewModel = nullptr;
}

void InventoryCellController::UpdateCell() {
    // The old stack view goes before the new one is built, since both draw into the same
    // Container. A replaced stack keeps the selection; only a cell left without a stack gives it
    // up.
    DisposeStackView();
    if (IInventoryStack* stack = _cell->Stack()) {
        _stackView = FactoryManager::Factory().Build<IStackController>(stack->Type(), *_manager, *_viewModel,
                                                                       Container, *stack);
        _stackView->Init();
    } else if (IsSelected()) {
        _viewModel->CurrentSelected.SetItem(nullptr);
    }
    SetEnabled(!_cell->IsEmpty());
}

void InventoryCellController::DisposeStackView() {
    // The move empties _stackView before Dispose runs, so code reached from there finds no stack
    // view. The object itself is destroyed at the end of the statement.
    if (const auto view = std::move(_stackView)) view->Dispose();
}

bool InventoryCellController::IsSelected() const { return _viewModel->CurrentSelected.Item() == _cell; }

std::string_view InventoryCellController::Alias() const {
    if (!AcceptsInput()) return {};
    return _cell->IsEmpty() ? "empty" : std::string_view(_cell->Stack()->Id());
}

void InventoryCellController::SetActive(bool state) {
    _active = state;
    if (state) {
        ResetBackground();
    } else {
        Container.Background->SetSprite(Container.BlockedSprite);
    }
    Container.Root->SetActive(true);
}

void InventoryCellController::SetSelect(bool state) {
    if (state) {
        Container.Background->SetSprite(Container.ActiveSprite);
    } else {
        ResetBackground();
    }
}

void InventoryCellController::SetEnabled(bool state) {
    if (_stackView) {
        _stackView->SetEnabled(state);
    } else {
        ResetBackground();
    }
}

void InventoryCellController::ResetBackground() {
    // An inactive view keeps its blocked sprite, whatever redraws are asked for in the meantime.
    // SetActive therefore sets _active before it calls this.
    if (!_active) return;
    Container.Background->SetSprite(_stackView ? _stackView->BackgroundSprite() : Container.InactiveSprite);
}

void InventoryCellController::OnAnyDragBegin() {
    const IInventoryCell* source = _viewModel->CurrentDragBegin.Item().Get();
    // The item is null when the drag started on an empty cell, so nothing lights up then.
    if (!_active || !source || source->IsEmpty()) return;
    // Cells restricted by tag or item decide through their own Check. The others compare the
    // dragged id with _wantedItem, so an ordinary cell does not light up merely because it could
    // hold the item.
    const bool isRestricted =
        dynamic_cast<TagInventoryCell*>(_cell) || dynamic_cast<ItemInventoryCell*>(_cell);
    if (!(isRestricted ? _cell->Check(*source->Stack()) : source->Stack()->Id() == _wantedItem)) return;
    _highlighted = true;
    if (Container.Highlight) {
        Container.Highlight->SetEnabled(true);
    } else {
        Container.Background->SetSprite(Container.HighlightSprite);
    }
}

void InventoryCellController::ResetHithligth() {
    // Only a highlighted view goes on, so repeated calls are harmless. Dispose clears the flag
    // while the view is still bound, which keeps IsSelected below from reading a null _viewModel
    // on an unbound view.
    if (!std::exchange(_highlighted, false)) return;
    if (Container.Highlight) {
        Container.Highlight->SetEnabled(false);
    } else {
        // The highlight replaced the background here, so the selected or the plain one has to be
        // chosen anew.
        SetSelect(IsSelected());
    }
}

void InventoryCellController::OnPointerDown(PointerEvent&) {
    if (!AcceptsInput() || _cell->IsEmpty()) return;
    _pressed = true;
    _pressTime = 0;
}

void InventoryCellController::OnFrame() {
    if (!_pressed) return;
    _pressTime += static_cast<float>(Time().delta);
    // The limit must be exceeded: with frames of 0.06 s the sums are 0.06, 0.12, 0.18 and 0.24, so
    // the fourth frame opens the tooltip. Clearing _pressed afterwards limits this to once per
    // press, and a press during a scroll is used up without a tooltip.
    if (_pressTime <= LongPressTime || _cell->IsEmpty()) return;
    if (!_scrolling) _viewModel->ShowInventoryCellTooltip.SetItem(_cell);
    _pressed = false;
}

void InventoryCellController::OnPointerUp(PointerEvent&) {
    if (AcceptsInput()) HideTooltip();
}

void InventoryCellController::HideTooltip() {
    if (_viewModel->ShowInventoryCellTooltip.Item()) _viewModel->ShowInventoryCellTooltip.SetItem(nullptr);
    _pressed = false;
}

void InventoryCellController::OnPointerClick(PointerEvent& event) {
    if (!AcceptsInput() || _scrolling) return;
    // Each accepted tap becomes the reference for the next: taps at 10.0 and 10.2 s make a double
    // tap, and another at 10.4 s makes a second one. The initial lowest() puts the first tap far
    // outside the limit.
    const bool isDoubleTap = event.time - std::exchange(_lastTapTime, event.time) < DoubleTapTime;
    if (_cell->IsEmpty()) {
        if (!isDoubleTap) _viewModel->CurrentSelected.SetItem(nullptr);
    } else if (isDoubleTap) {
        // The first tap of the pair has already toggled the selection, so it is cleared before the
        // double tap is announced.
        _viewModel->CurrentSelected.SetItem(nullptr);
        _viewModel->CurrentDoubleClick.SetItem(_cell);
    } else {
        PlayClickSound(*_manager);
        _viewModel->CurrentSelected.SetItem(IsSelected() ? nullptr : _cell);
    }
}

void InventoryCellController::OnBeginDrag(PointerEvent& event) {
    if (!AcceptsInput()) return;
    // Ending the press here also stops OnFrame from opening a tooltip in the middle of the drag.
    HideTooltip();
    if (_scrolling || _viewModel->DragSource) return;
    // The direction at the start settles the kind of drag for good: a vertical one in a scrollable
    // list scrolls, any other moves the item. OnDrag and OnEndDrag follow that choice through
    // _scrolling and DragSource.
    if (_scrollEnabled && IsVertical(event.movement)) {
        _scrolling = this;
        _viewModel->ScrollDragBegin.SetItem(event);
        return;
    }
    _viewModel->DragSource = this;
    if (!_cell->IsEmpty()) _manager->SoundManager->PlaySound("sounds_interfce_drag");
    // A drag from an empty cell still claims DragSource, but it is announced with null and OnDrag
    // sends no movement for it.
    _viewModel->CurrentDragBegin.SetItem(_cell->IsEmpty() ? nullptr : _cell);
}

void InventoryCellController::OnDrag(PointerEvent& event) {
    if (!AcceptsInput()) return;
    if (_scrolling == this) {
        _viewModel->ScrollDrag.SetItem(event);
    } else if (_viewModel->DragSource == this && !_cell->IsEmpty()) {
        _viewModel->CurrentDrag.SetItem(event);
    }
}

void InventoryCellController::OnDrop(PointerEvent& event) {
    if (!AcceptsInput() || !_viewModel->DraggedBy(event)) return;
    _manager->SoundManager->PlaySound("sounds_interfce_drop");
    // This runs on the receiving view, so the item is the target cell; the view the drag came from
    // is in DragSource.
    _viewModel->CurrentDrop.SetItem(_cell);
}

void InventoryCellController::OnEndDrag(PointerEvent& event) {
    if (!AcceptsInput()) return;
    if (_scrolling == this) {
        _scrolling = nullptr;
        _viewModel->ScrollDragEnd.SetItem(event);
    } else if (_viewModel->DragSource == this) {
        // DragSource is released before the event, so listeners already see the drag as over. The
        // same event clears the highlights of the bound views.
        _viewModel->DragSource = nullptr;
        _viewModel->CurrentDragEnd.SetItem(_cell);
    }
}

/// A view that is hidden or unbound under the finger never sees the end of its gesture.
void InventoryCellController::CancelGestures() {
    _pressed = false;
    if (_scrolling == this) _scrolling = nullptr;
    if (!IsInitialized()) return;
    // Called directly because Dispose has already dropped the subscription that would clear the
    // highlight at the drag end.
    ResetHithligth();
    if (_viewModel->DragSource != this) return;
    _viewModel->DragSource = nullptr;
    // Null tells listeners that the drag was broken off, where OnEndDrag passes the source cell.
    _viewModel->CurrentDragEnd.SetItem(nullptr);
}

void DragAndDropCellController::Read(Fields& fields) {
    fields.Need("rect", _rect);
    fields.Need("icon", _icon);
}

void DragAndDropCellController::Init(const InventoryCellContainer& target) {
    _icon->SetEnabled(true);
    _icon->SetSprite(target.Icon->GetSprite());
    // The size is taken from the sprite, so this has to come after SetSprite.
    _icon->SetNativeSize();
    Object()->SetPosition(target.Root->Position());
}

void DragAndDropCellController::MoveTo(Vector2 screenPoint) {
    Vector2 point;
    // The local position is relative to the parent, so the point is converted into the parent's
    // space. If the conversion fails, the icon stays where it was.
    if (_rect->ParentRect()->ScreenToLocal(screenPoint, point))
        Object()->SetLocalPosition({point.x, point.y, 0});
}

}  // namespace game
