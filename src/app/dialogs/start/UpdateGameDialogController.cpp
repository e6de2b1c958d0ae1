/*
 * Confirming opens the game's store page and then quits.
 */
#include "app/dialogs/start/UpdateGameDialogController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/scene/Fields.h"
#include "platform/services/Device.h"

namespace game {

void UpdateGameDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    // Only the host comes from the template. The path added to it begins with a slash, so the host
    // must not end in one.
    fields.Need("storeHost", _storeHost);
}

void UpdateGameDialogController::OnConfirmButtonClick() {
    OpenUrl(_storeHost + "/store/apps/details?id=morvanic.holdfast.forge.q");
    Manager().Services().device->system->Quit();
}

}  // namespace game
