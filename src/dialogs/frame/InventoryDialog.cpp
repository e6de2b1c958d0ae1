/*
 * Opens and closes the shared bag together with the panel of a derived dialog. The buttons handler
 * lives from show to hide, on top of whatever OnOpen has bound.
 */
#include "dialogs/frame/InventoryDialog.h"

#include "dialogs/grid/InventorySlotsController.h"
#include "platform/scene/Fields.h"

namespace game {

void InventoryDialog::Read(Fields& fields) { fields.Need("inventoryUi", InventoryUiController); }

Owned<InventoryButtonsHandler> InventoryDialog::CreateButtonsHandler() {
    return MakeOwned<InventoryButtonsHandler>(Manager(), Scene(), *InventoryUiController, nullptr, false);
}

void InventoryDialog::OnShow() {
    DialogFrame::OnShow();
    SetVisible(true);
    OnOpen();
    _buttonsHandler = CreateButtonsHandler();
}

void InventoryDialog::OnHide() {
    // Goes before OnClose, because its Dispose ends a drag and clears the selection while the
    // panel is still bound.
    if (const auto handler = std::move(_buttonsHandler)) handler->Dispose();
    OnClose();
    DialogFrame::OnHide();
    SetVisible(false);
}

void InventoryDialog::SetVisible(bool visible) const {
    Ui().InventoryUiGo->SetActive(visible);
    Ui().BackpackSlotsController->Container.Root->SetActive(visible);
    Panel().SetActive(visible);
}

}  // namespace game
