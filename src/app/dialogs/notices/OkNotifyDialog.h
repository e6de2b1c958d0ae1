#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <functional>
#include <vector>

namespace game {

/// A notice with one button. Whoever shows it may ask for the answer.
class OkNotifyDialog : public ModalDialogController {
 public:
    void Dispose() override;

    /// Called once, with the next answer: true for the button, false for every other way out. By then the
    /// dialog is closing, so another one may be shown at once.
    void AddOnConfirm(std::function<void(bool)> onOkClick);

 protected:
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;

 private:
    void Answer(bool onOkClick);

    std::vector<std::function<void(bool)>> OnOkClick;
};

}  // namespace game
