/*
 * Adds a cancel button that ends in the background handler, so cancelling hides the dialog and
 * answers false.
 */
#include "app/dialogs/notices/YesNowNotifyDialog.h"

#include "platform/scene/Fields.h"

namespace game {

void YesNowNotifyDialog::Read(Fields& fields) {
    OkNotifyDialog::Read(fields);
    fields.Need("cancelButton", CancelButton);
}

void YesNowNotifyDialog::OnInit() { CancelButton->Clicked.Add<&YesNowNotifyDialog::OnCancelClick>(this); }

void YesNowNotifyDialog::Dispose() {
    CancelButton->Clicked.Remove<&YesNowNotifyDialog::OnCancelClick>(this);
    OkNotifyDialog::Dispose();
}

void YesNowNotifyDialog::OnCancelClick() {
    // A press while the dialog is not ready is dropped whole, with no sound and no answer.
    if (!IsReady()) return;
    PlayClick();
    OnBackgroundButtonClick();
}

}  // namespace game
