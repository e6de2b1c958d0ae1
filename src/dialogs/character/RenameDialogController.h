#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace platform {
class Font;
class InputField;
}  // namespace platform

namespace game {

/// Changes the player's name. Only characters that the font can draw are accepted.
class RenameDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 private:
    void OnInit() override;
    void OnShow() override;
    void OnConfirmButtonClick() override;
    void OnNativeReturn() override { Hide(); }
    void OnSubmit();
    void OnCancelClick();

    Handle<Button> CancelButton;
    Handle<InputField> InputText;
    const Font* _inputTextFont = nullptr;
};

}  // namespace game
