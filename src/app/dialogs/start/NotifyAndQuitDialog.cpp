#include "app/dialogs/start/NotifyAndQuitDialog.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/services/Device.h"

namespace game {

void NotifyAndQuitDialog::OnConfirmButtonClick() { Manager().Services().device->system->Quit(); }

}  // namespace game
