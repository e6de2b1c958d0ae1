#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// A notice whose only button quits: server not found, maintenance, unusable save.
class NotifyAndQuitDialog final : public ModalDialogController {
 public:
    /// What it reports is over. Does nothing unless it is open.
    void Close();

 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
};

}  // namespace game
