#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// The game cannot go on, and the player can only leave it: the server is not found, or under maintenance.
class NotifyAndQuitDialog final : public ModalDialogController {
 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
};

}  // namespace game
