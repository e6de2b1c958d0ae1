/*
 * Turns confirm into a request for the shop dialog, and gives skip and the back button the effect
 * of a press on the background.
 */
#include "app/dialogs/notices/GoToShopDialog.h"

#include "app/GameManager.h"
#include "platform/scene/Fields.h"

namespace game {

void GoToShopDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("skipButton", SkipButton);
    fields.Get("shopTabKey", ShopTabKey);
}

void GoToShopDialog::OnInit() { SkipButton->Clicked.Add<&GoToShopDialog::OnSkipClick>(this); }

void GoToShopDialog::Dispose() {
    SkipButton->Clicked.Remove<&GoToShopDialog::OnSkipClick>(this);
    ModalDialogController::Dispose();
}

void GoToShopDialog::OnConfirmButtonClick() {
    // With the default key the request names the dialog "shop" with category "equipment"; it is
    // set before the base handler runs.
    Manager().ModelView.DialogsModel.Selection.SetItem(DialogParams{"shop", {{"category", ShopTabKey}}});
    ModalDialogController::OnConfirmButtonClick();
}

void GoToShopDialog::OnSkipClick() {
    if (!IsReady()) return;
    PlayClick();
    OnBackgroundButtonClick();
}

}  // namespace game
