#pragma once

#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/Label.h"

#include <string>

namespace game {

/// A question that nobody answers with yes by accident: the player types the number that it shows.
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
    Handle<platform::InputField> InputField;
    std::string _validationKey;
};

}  // namespace game
