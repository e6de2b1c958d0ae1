#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

namespace game {

/// Warns that the device is too weak for the game. Nothing goes on until the player has answered.
class SystemRequirementsDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    /// The device is good enough.
    bool Validate() const;

    /// With true when the warning is not to come again.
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
    Handle<Image> ChackBoxItem;  ///< the tick
};

}  // namespace game
