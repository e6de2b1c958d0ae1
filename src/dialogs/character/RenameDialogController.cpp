/*
 * Runs the dialog for changing the player's name. OnInit picks the font and connects the events,
 * and OnShow fills in the current name. Typed characters are filtered one by one, and the whole
 * text is corrected again on confirmation, which the button and the input's submit event share.
 */
#include "dialogs/character/RenameDialogController.h"

#include "app/GameManager.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/text/Font.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void RenameDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("cancelButton", CancelButton);
    fields.Need("input", InputText);
}

void RenameDialogController::OnInit() {
    const Font* font = InputText->GetLabel()->Style().font;
    // Both the character filter and the final correction use this pointer, so it must never stay
    // null.
    _inputTextFont = font ? font : &Font::Default();
    InputText->ValidateCharacter = [font = _inputTextFont](std::string_view, size_t, char32_t typed) {
        return TextHelper::CorrectChar(*font, typed);
    };
    _subscriptions.Add<&RenameDialogController::OnCancelClick>(CancelButton->Clicked, this);
    _subscriptions.Add<&RenameDialogController::OnSubmit>(InputText->Submitted, this);
}

// The filter holds a font pointer and the subscriptions hold this dialog, so both are removed
// before the base class is disposed.
void RenameDialogController::Dispose() {
    _subscriptions.Clear();
    InputText->ValidateCharacter = nullptr;
    ModalDialogController::Dispose();
}

void RenameDialogController::OnShow() {
    // Discards whatever was left from an earlier, cancelled edit.
    InputText->SetText(Manager().Player()->Name());
    GetWorld().Single<Pointers>().Select(InputText->Object());
}

void RenameDialogController::OnConfirmButtonClick() {
    const std::string name = TextHelper::CorrectName(*_inputTextFont, InputText->Text());
    // An empty or unchanged name is not set, but the base handler still runs and completes the
    // confirmation.
    if (!name.empty() && name != Manager().Player()->Name()) Manager().Player()->SetPlayerName(name);
    ModalDialogController::OnConfirmButtonClick();
}

void RenameDialogController::OnSubmit() {
    // Submitting from the input bypasses the confirm button, so readiness is checked here.
    if (IsReady()) OnConfirmButtonClick();
}

void RenameDialogController::OnCancelClick() {
    if (!IsShow()) return;
    PlayClick();
    Hide();
}

}  // namespace game
