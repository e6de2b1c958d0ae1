/*
 * Answers two lookups from state the cell views publish: which view shows a given cell, and which
 * filled cell a pointer event is dragging from.
 */
#include "dialogs/grid/InventoryViewModel.h"

#include "dialogs/grid/InventoryCellController.h"

namespace game {

InventoryCellController* InventoryViewModel::FindView(const IInventoryCell* cell) const {
    const auto it = Slots.find(cell);
    return it == Slots.end() ? nullptr : it->second.Get();
}

IInventoryCell* InventoryViewModel::DraggedBy(const PointerEvent& event) const {
    if (!DragSource || event.dragged != DragSource->Object()) return nullptr;
    IInventoryCell* cell = CurrentDragBegin.Item().Get();
    return cell && !cell->IsEmpty() ? cell : nullptr;
}

}  // namespace game
