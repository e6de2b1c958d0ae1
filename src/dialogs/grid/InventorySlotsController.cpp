/*
 * Hands out a fixed set of cell views to the cells of a container, one inventory part after
 * another. Init binds the parts already present and then listens for parts added or removed,
 * binding spare views or releasing used ones. Dispose unbinds the views but keeps them in the list
 * for the next Init.
 */
#include "dialogs/grid/InventorySlotsController.h"

#include "app/dialogs/DialogHelpers.h"
#include "dialogs/common/Repeater.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/Inventories.h"
#include "platform/scene/Fields.h"

namespace game {
namespace {

void Unbind(InventoryCellController& view) {
    // Dispose may repaint the background while clearing a highlight, so the blocked sprite is set
    // after it. A view that was never bound skips Dispose's work but still gets that sprite.
    view.Dispose();
    view.SetActive(false);
}

}  // namespace

void InventorySlotsController::Read(Fields& fields) { fields.Need("root", Container.Root); }

void InventorySlotsController::Init(GameManager& manager, Inventories& inventories,
                                    InventoryViewModel& viewModel) {
    if (Container.Cells.empty()) Container.Cells = ViewsBelow<InventoryCellController>(*Object());
    // Frees the views of an earlier Init, since BindPart takes only unbound ones.
    Dispose();
    _manager = &manager;
    _inventories = &inventories;
    _viewModel = &viewModel;
    for (int part = 0; part < std::ssize(inventories.InventoryParts()); ++part) BindPart(part);
    _subscriptions.Add<&InventorySlotsController::OnInventoryAdded>(inventories.InventoryAdded, this);
    _subscriptions.Add<&InventorySlotsController::OnInventoryRemoved>(inventories.InventoryRemoved, this);
}

void InventorySlotsController::Dispose() {
    _subscriptions.Clear();
    for (const auto& view : Container.Cells) Unbind(*view);
    _inventories = nullptr;
}

void InventorySlotsController::ResetHithligth() {
    for (const auto& view : Container.Cells) view->ResetHithligth();
}

void InventorySlotsController::BindPart(int index) {
    // Spare views are taken in hierarchy order. With 20 views, parts of 12 and 6 cells get views 0
    // to 11 and 12 to 17, and two stay blocked. Views freed by a removed part are reused first if
    // they come earlier.
    std::vector<InventoryCellController*> spare;
    for (const auto& view : Container.Cells) {
        if (!view->IsInitialized()) spare.push_back(view.Get());
    }
    const size_t count = ClampToViews(_inventories->InventoryParts()[index]->Size(), spare.size(), "cells");
    for (size_t i = 0; i < count; ++i) spare[i]->Bind(*_manager, *_viewModel, *_inventories, index, int(i));
}

void InventorySlotsController::OnInventoryAdded() {
    // Takes the last part as the new one, so the event must be raised after the part is appended.
    BindPart(static_cast<int>(_inventories->InventoryParts().size()) - 1);
}

void InventorySlotsController::OnInventoryRemoved(Inventories&, Inventory& part) {
    for (const auto& cell : part.Cells()) {
        // Cells that got no view for lack of spare ones are skipped.
        if (InventoryCellController* view = _viewModel->FindView(cell.get())) Unbind(*view);
    }
}

}  // namespace game
