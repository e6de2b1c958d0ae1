#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Asks for patience while a purchase is under way. Only who opened it closes it.
class ActionInProgressDialog final : public ModalDialogController {
 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override {}
    void OnBackgroundButtonClick() override {}
};

}  // namespace game
