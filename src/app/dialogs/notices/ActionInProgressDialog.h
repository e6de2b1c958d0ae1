#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Busy overlay during a purchase. The player cannot close it.
class ActionInProgressDialog final : public ModalDialogController {
 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override {}
    void OnBackgroundButtonClick() override {}
};

}  // namespace game
