#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <functional>
#include <vector>

namespace game {

/// A notice with an OK button.
class OkNotifyDialog : public ModalDialogController {
 public:
    void Dispose() override;

    /// A one-shot callback: true for OK, false for any other way of closing. The dialog is already closing
    /// when it runs, so it may show another.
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
