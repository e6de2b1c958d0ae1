#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Busy overlay during a purchase. The player cannot close it. After a minute it closes by itself; the
/// purchase goes on, and its goods come later.
class ActionInProgressDialog final : public ModalDialogController {
 private:
    void OnShown() override { _timeout = StartRoutine(Timeout()); }
    void OnHide() override { _timeout.Stop(); }
    Routine Timeout() {
        co_await Seconds{60};
        Hide();
    }
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override {}
    void OnBackgroundButtonClick() override {}

    RoutineHandle _timeout;
};

}  // namespace game
