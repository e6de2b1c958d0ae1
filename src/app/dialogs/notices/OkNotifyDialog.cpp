/*
 * Collects callbacks and hands them one answer, true for OK and false for the background, once the
 * close is under way.
 */
#include "app/dialogs/notices/OkNotifyDialog.h"

#include "platform/base/Event.h"

#include <utility>

namespace game {

void OkNotifyDialog::Dispose() {
    OnOkClick.clear();
    ModalDialogController::Dispose();
}

void OkNotifyDialog::AddOnConfirm(std::function<void(bool)> onOkClick) {
    OnOkClick.push_back(std::move(onOkClick));
}

void OkNotifyDialog::OnConfirmButtonClick() {
    ModalDialogController::OnConfirmButtonClick();
    Answer(true);
}

void OkNotifyDialog::OnBackgroundButtonClick() {
    Hide();
    Answer(false);
}

void OkNotifyDialog::Answer(bool onOkClick) {
    // The list is emptied before the first call, so a callback may add another without disturbing
    // the loop; that one waits for the next answer.
    for (const auto& callback : std::exchange(OnOkClick, {})) {
        Guarded("a dialog result callback", [&] { callback(onOkClick); });
    }
}

}  // namespace game
