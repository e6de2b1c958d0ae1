/*
 * Confirming ends the application through the device's system service. The cancel button and the
 * back key both go through OnBackgroundClick and only hide the dialog.
 */
#include "app/dialogs/start/CloseAppDialogController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/save/CryptoManager.h"
#include "platform/scene/Fields.h"
#include "platform/services/Device.h"

namespace game {

void CloseAppDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("cancelButton", CancelButton);
    fields.Need("text", Text);
}

void CloseAppDialogController::OnInit() {
    CancelButton->Clicked.Add<&CloseAppDialogController::OnBackgroundClick>(this);
}

void CloseAppDialogController::OnShow() {
    // The text is chosen on each show, so it follows the current state of the saves. Without a
    // CryptoManager the ordinary question is used.
    const auto& saves = Manager().CryptoManager;
    Text->SetTerm(saves && saves->IsFailing() ? "ui_save_failed_text" : "ui_close_app_dialog_text");
}

void CloseAppDialogController::Dispose() {
    CancelButton->Clicked.Remove<&CloseAppDialogController::OnBackgroundClick>(this);
    ModalDialogController::Dispose();
}

void CloseAppDialogController::OnConfirmButtonClick() { Manager().Services().device->system->Quit(); }

void CloseAppDialogController::OnBackgroundButtonClick() {
    PlayClick();
    Hide();
}

}  // namespace game
