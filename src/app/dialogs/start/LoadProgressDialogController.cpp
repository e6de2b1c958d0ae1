/*
 * Turns the player's choice into one bool: each button handler stores it in _result before the
 * dialog closes, and OnHide passes it to the subscribers. The cancel button, the back key and the
 * background all answer false.
 */
#include "app/dialogs/start/LoadProgressDialogController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/network/RequestManager.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"

namespace game {

void LoadProgressDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("cancelButton", CancelButton);
}

void LoadProgressDialogController::OnInit() {
    CancelButton->Clicked.Add<&LoadProgressDialogController::OnBackgroundClick>(this);
}

void LoadProgressDialogController::Dispose() {
    CancelButton->Clicked.Remove<&LoadProgressDialogController::OnBackgroundClick>(this);
    ModalDialogController::Dispose();
}

/// Offline, the root does not dispatch the back key, so the dialog polls it itself.
void LoadProgressDialogController::OnFrame() {
    if (IsReady() && !Manager().RequestManager->HasNetwork() && Manager().Services().input->Back())
        OnBackgroundButtonClick();
}

void LoadProgressDialogController::OnHide() {
    OnHideDialog.Raise(_result);
    // Clearing keeps a subscriber of this show from receiving the next answer. A subscription
    // added inside a handler is dropped here too.
    OnHideDialog.Clear();
}

void LoadProgressDialogController::OnConfirmButtonClick() {
    // Set before the base class handles the click, because closing reports _result.
    _result = true;
    ModalDialogController::OnConfirmButtonClick();
}

void LoadProgressDialogController::OnBackgroundButtonClick() {
    _result = false;
    PlayClick();
    Hide();
}

}  // namespace game
