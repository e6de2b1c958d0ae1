/*
 * Confirming ends the application through the device's system service, and the back key does
 * nothing.
 */
#include "app/dialogs/start/NotifyAndQuitDialog.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/services/Device.h"

namespace game {

void NotifyAndQuitDialog::Close() {
    if (IsShow()) Hide();
}

void NotifyAndQuitDialog::OnConfirmButtonClick() { Manager().Services().device->system->Quit(); }

}  // namespace game
