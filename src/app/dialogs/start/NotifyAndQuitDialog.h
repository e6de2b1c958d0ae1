#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// A fatal notice whose button quits: server not found, maintenance, unusable save.
class NotifyAndQuitDialog final : public ModalDialogController {
 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
};

}  // namespace game
