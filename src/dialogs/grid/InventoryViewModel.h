#pragma once

#include "dialogs/common/ItemTooltipSource.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"

#include <unordered_map>

namespace game {

class InventoryCellController;

/// The channels between the cell views of one scene and the dialog that is open. Cell views only report
/// gestures here; InventoryButtonsHandler turns them into inventory operations. Owned by
/// InventoryUiController.
class InventoryViewModel : public Tracked {
 public:
    using Cell = Handle<IInventoryCell>;
    using CellChannel = Selection<Cell>;

    /// Null for a cell that no view is bound to.
    InventoryCellController* FindView(const IInventoryCell* cell) const;
    /// The non-empty cell whose item this pointer is dragging. Null for any other drag, such as one of a
    /// list.
    IInventoryCell* DraggedBy(const PointerEvent& event) const;

    /// The view of each bound cell. Views enter and remove themselves.
    std::unordered_map<const IInventoryCell*, Handle<InventoryCellController>> Slots;
    /// The view whose item is being dragged. There is one drag icon, so a second finger cannot start a drag.
    Handle<InventoryCellController> DragSource;

    TooltipChannel ShowTooltip;
    CellChannel ShowInventoryCellTooltip;
    /// A stack view was started or disposed, or its amount changed.
    Selection<Handle<IInventoryStack>> ResourceChanged;

    CellChannel CurrentSelected, CurrentDoubleClick;
    /// The source of an item drag; CurrentDragBegin is empty when that cell was.
    CellChannel CurrentDragBegin, CurrentDragEnd;
    /// The target; written before CurrentDragEnd.
    CellChannel CurrentDrop;
    Selection<PointerEvent> CurrentDrag;
    /// A vertical drag that scrolls the list instead of moving an item.
    Selection<PointerEvent> ScrollDragBegin, ScrollDrag, ScrollDragEnd;
};

}  // namespace game
