#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Asks whether to load the progress that belongs to an account.
class LoadProgressDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Dispose() override;

    /// Raised once with the answer when the dialog closes, then cleared. Subscribe before each Show.
    Event<bool> OnHideDialog;

 private:
    void OnInit() override;
    void OnHide() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;

    Handle<Button> CancelButton;
    bool _result = false;
};

}  // namespace game
