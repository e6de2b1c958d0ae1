/*
 * Lets a yes through only when the typed text equals a random number shown in a label.
 */
#include "app/dialogs/notices/ProtectedConfimDialog.h"

#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"

namespace game {

void ProtectedConfimDialog::Read(Fields& fields) {
    YesNowNotifyDialog::Read(fields);
    fields.Need("validationKeyLabel", ValidationKeyLabel);
    fields.Need("inputField", InputField);
}

void ProtectedConfimDialog::OnInit() {
    YesNowNotifyDialog::OnInit();
    InputField->Submitted.Add<&ProtectedConfimDialog::OnSubmit>(this);
    // The lower bound of 1000 keeps the code at four digits without padding. It is drawn here and
    // not in OnShow, so repeated showings display the same code.
    _validationKey = std::to_string(Random::Shared().Int(1000, 9999));
    ValidationKeyLabel->SetText(_validationKey);
}

void ProtectedConfimDialog::Dispose() {
    InputField->Submitted.Remove<&ProtectedConfimDialog::OnSubmit>(this);
    YesNowNotifyDialog::Dispose();
}

/// The code typed last time would turn this confirmation into a single press.
void ProtectedConfimDialog::OnShow() { InputField->SetText(""); }

// A wrong code submitted from the field stays there for correction, whereas a press on confirm
// clears it.
void ProtectedConfimDialog::OnSubmit() {
    if (IsReady() && InputField->Text() == _validationKey) YesNowNotifyDialog::OnConfirmButtonClick();
}

void ProtectedConfimDialog::OnConfirmButtonClick() {
    if (InputField->Text() == _validationKey) return YesNowNotifyDialog::OnConfirmButtonClick();
    InputField->SetText("");
}

}  // namespace game
