/*
 * Passes a press on a language button up through two events: the item raises OnClick with its key,
 * then the dialog raises OnChange with that key and hides. The language itself is only read here,
 * to mark the current item. Closing with the back button or OnClose reports no choice.
 */
#include "app/dialogs/settings/LanguageDialog.h"

#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Button.h"

namespace game {

void LanguageItemController::Read(Fields& fields) {
    fields.Need("language", LanguageKey);
    fields.Need("button", Button);
    fields.Need("currentMark", _currentMark);
}

void LanguageItemController::MarkIfCurrent() const {
    // The key has to equal the name that Localisation reports, character for character, for the
    // mark to show.
    _currentMark->SetActive(LanguageKey == Localisation::Instance().Language());
}

void LanguageItemController::Init() { Button->Clicked.Add<&LanguageItemController::OnButtonClick>(this); }

void LanguageItemController::Dispose() {
    Button->Clicked.Remove<&LanguageItemController::OnButtonClick>(this);
}

void LanguageDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("items", Items);
    fields.Offer<&LanguageDialog::OnClose>("OnClose", this);
}

void LanguageDialog::OnInit() {
    for (const auto& item : Items) {
        item->Init();
        item->OnClick.Add<&LanguageDialog::OnItemClick>(this);
    }
}

void LanguageDialog::Localize() {
    for (const auto& item : Items) item->MarkIfCurrent();
}

void LanguageDialog::Dispose() {
    for (const auto& item : Items) {
        item->OnClick.Remove<&LanguageDialog::OnItemClick>(this);
        item->Dispose();
    }
    ModalDialogController::Dispose();
}

void LanguageDialog::OnItemClick(const std::string& language) {
    PlayClick();
    // Raised before Hide, so subscribers have handled the choice by the time the dialog starts to
    // close.
    OnChange.Raise(language);
    Hide();
}

}  // namespace game
