#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

namespace game {

/// Warns that the device is below the system requirements. The start-up waits for the answer.
class SystemRequirementsDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    /// The device meets the requirements.
    bool Validate() const;

    /// True when "do not show again" is ticked.
    Event<bool> OnConfirm;

 private:
    void OnInit() override;
    void Localize() override;
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override {}
    void OnCheckBoxClick();

    Handle<Label> Text;
    Handle<Button> CheckBox;
    Handle<Image> ChackBoxItem;  ///< the check mark (CheckBoxItem)
};

}  // namespace game
