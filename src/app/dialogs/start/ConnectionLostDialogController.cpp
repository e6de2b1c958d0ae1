/*
 * Follows the request manager's HasConnectionChange: a loss shows the dialog, and a return either
 * hides it or leaves it up with the "connection back" texts. The flag _initedPlayer decides
 * between the two, and it also shows the confirm button and lets the background or back key
 * reconnect. OnFrame brings the dialog back if it was closed while still offline.
 */
#include "app/dialogs/start/ConnectionLostDialogController.h"

#include "app/GameManager.h"
#include "app/network/RequestManager.h"
#include "app/scenes/GameSceneManager.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {
namespace {

constexpr float ReshowDelay = 3;  // seconds

}  // namespace

void ConnectionLostDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("title", _title);
    fields.Need("text", _text);
    fields.Need("spinner", _spinner);
}

void ConnectionLostDialogController::OnInit() {
    Manager().RequestManager->HasConnectionChange.Add<&ConnectionLostDialogController::OnConnectionChange>(
        this);
    SetInitedPlayer(false);
}

void ConnectionLostDialogController::Dispose() {
    Manager().RequestManager->HasConnectionChange.Remove<&ConnectionLostDialogController::OnConnectionChange>(
        this);
    ModalDialogController::Dispose();
}

void ConnectionLostDialogController::SetInitedPlayer() { SetInitedPlayer(true); }

void ConnectionLostDialogController::SetInitedPlayer(bool isInited) {
    _initedPlayer = isInited;
    ConfirmButton->Object()->SetActive(isInited);
}

void ConnectionLostDialogController::OnConnectionChange(bool hasNetwork) {
    _isConnect = hasNetwork;
    _time = 0;
    _title->SetTerm(hasNetwork ? "ui_connection_back_dialog_title" : "ui_connection_lost_dialog_title");
    _text->SetTerm(hasNetwork ? "ui_connection_back_dialog_text" : "ui_connection_lost_dialog_text");
    _spinner->SetActive(!hasNetwork);
    if (!hasNetwork) {
        // Showing resets _time through OnShow, so the wait in OnFrame starts from zero after the
        // next close.
        Show();
    } else if (!_initedPlayer || Manager().GameSceneManager->IsSwitching()) {
        Hide();
    }
}

// Time counts only while the dialog is hidden and the network is away, so it reappears a little
// over 3 seconds after being closed.
void ConnectionLostDialogController::OnFrame() {
    if (_isConnect || IsShow()) return;
    _time += static_cast<float>(Time().delta);
    if (_time > ReshowDelay) Show();
}

bool ConnectionLostDialogController::HasScene() const {
    return Manager().GameSceneManager && Manager().GameSceneManager->CurrentScene();
}

void ConnectionLostDialogController::OnConfirmButtonClick() {
    if (_initedPlayer && HasScene()) ReconnectScene();
    ModalDialogController::OnConfirmButtonClick();
}

void ConnectionLostDialogController::OnBackgroundButtonClick() {
    if (!_initedPlayer) return;
    ReconnectScene();
    Hide();
}

void ConnectionLostDialogController::ReconnectScene() {
    // Dropping the flag first hides the confirm button and makes further background taps do
    // nothing until SetInitedPlayer() is called again.
    SetInitedPlayer(false);
    if (HasScene()) Reconnect.Raise();
}

}  // namespace game
