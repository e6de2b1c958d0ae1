/*
 * Holds a released press until the character is no longer busy, then calls OnPress once.
 * OnPointerUp sets the flag, and CallUpdate, run at once and again later, keeps it, drops it or
 * acts on it.
 */
#include "hud/HudButton.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityAction.h"
#include "actors/actions/EntityActions.h"
#include "app/GameManager.h"

#include <utility>

namespace game {

void BufferedButton::Attach(GameManager& manager, CharacterModel& character) {
    _manager = &manager;
    _character = &character;
}

void BufferedButton::Dispose() {
    HudButton::Dispose();
    _character = nullptr;
    _isBuffered = false;
}

void BufferedButton::OnDisable() {
    HudButton::OnDisable();
    _isBuffered = false;
}

void BufferedButton::OnPointerDown(PointerEvent&) { ShowPressed(*Object(), true); }

void BufferedButton::OnPointerUp(PointerEvent&) {
    _isBuffered = _character && !_character->Actions().Peek().BlockUi();
    ShowPressed(*Object(), _isBuffered);
    CallUpdate();
}

void BufferedButton::CallUpdate() {
    if (!_isBuffered) return;
    if (!_manager->ModelView.DialogsModel.CurrentOverlayDialogs.empty()) return DropPress();
    if (IsBusy(*_character)) return;
    // Lowered before OnPress, so no press counts as buffered while that runs. If the character
    // takes no commands now, the press is lost.
    DropPress();
    if (AcceptsCommands(*_character)) OnPress();
}

void BufferedButton::DropPress() {
    if (std::exchange(_isBuffered, false)) ShowPressed(*Object(), false);
}

}  // namespace game
