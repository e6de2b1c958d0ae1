#include "app/dialogs/start/CloseAppDialogController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/scene/Fields.h"
#include "platform/services/Device.h"

namespace game {

void CloseAppDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("cancelButton", CancelButton);
}

void CloseAppDialogController::OnInit() {
    CancelButton->Clicked.Add<&CloseAppDialogController::OnBackgroundClick>(this);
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
