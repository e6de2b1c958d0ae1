/*
 * The confirm button and the field's submit lead to the same yes, and each compares the text with
 * the key first; cancelling needs no code.
 */
#pragma once

#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/Label.h"

#include <string>

namespace game {

/// A confirmation that requires typing the displayed code (ProtectedConfirmDialog).
class ProtectedConfimDialog : public YesNowNotifyDialog {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 protected:
    void OnInit() override;
    void OnShow() override;
    void OnConfirmButtonClick() override;

 private:
    void OnSubmit();

    Handle<Label> ValidationKeyLabel;
    // The type is qualified because the member of the same name hides it inside the class.
    Handle<platform::InputField> InputField;
    std::string _validationKey;
};

}  // namespace game
