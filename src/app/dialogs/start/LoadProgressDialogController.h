#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Asks whether to go on with the progress that belongs to an account.
class LoadProgressDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Dispose() override;

    /// The answer, once, when the dialog closes. Whoever wants it adds himself before each Show.
    Event<bool> OnHideDialog;

 private:
    void OnInit() override;
    void OnHide() override;
    void OnNativeReturn() override { OnBackgroundClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;

    Handle<Button> CancelButton;
    bool _result = false;
};

}  // namespace game
