/*
 * Fills the player's name into the translated warning, again whenever Localize runs.
 */
#include "app/dialogs/start/RestoreProgressDialog.h"

#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"

#include <utility>

namespace game {

void RestoreProgressDialog::Read(Fields& fields) {
    ProtectedConfimDialog::Read(fields);
    fields.Need("text", Text);
}

void RestoreProgressDialog::Setup(std::string playerName) {
    _playerName = std::move(playerName);
    // The name is part of the finished text, so a new one needs the text built again.
    Localize();
}

void RestoreProgressDialog::Localize() {
    Text->SetText(FillText(TextHelper::Translate("ui_game_progress_dialog_warning"), _playerName));
}

}  // namespace game
