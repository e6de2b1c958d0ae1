/*
 * Opens a panel of emotions while the main button is held and plays the one under the finger on
 * release. The choices write their id into a selection owned by the main button, which reads and
 * empties it on release and raises OnSelect. The controller answers that event by replacing the
 * character's queue with an emotion action. The hold timer and the check for a second finger run
 * in OnFrame, and only while the button is pressed.
 */
#include "hud/actions/EmotionsController.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/tasks/TimedActions.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "design/RawNodeExtension.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"

namespace game {

void EmotionButton::Read(Fields& fields) {
    fields.Need("icon", Icon);
    fields.Need("background", Background);
    fields.Need("activeColor", ActiveColor);
    fields.Need("inactiveColor", InactiveColor);
}

void EmotionButton::Init(GameManager& manager, Selection<std::string>& selection,
                         const std::string& emotionId) {
    _emotionId = emotionId;
    // Only a pointer is kept, so the picker that owns the selection must outlive the use of this
    // button.
    _selection = &selection;
    SetIcon(*Icon, manager.LoadManager->GetSprite(manager.References().ContentViews()[emotionId].Sprite()));
    ResetColor();
    Object()->SetActive(true);
}

void EmotionButton::OnPointerEnter(PointerEvent&) {
    Background->SetColor(ActiveColor);
    _selection->SetItem(_emotionId);
}

void EmotionButton::OnPointerExit(PointerEvent&) {
    ResetColor();
    // Clears whatever is selected, so a release beside the choices picks nothing. The exit from
    // one choice has to arrive before the enter of the next, or the new id would be lost.
    _selection->SetItem({});
}

void EmotionButton::ResetColor() { Background->SetColor(InactiveColor); }

void EmotionsButton::Read(Fields& fields) {
    fields.Need("panel", EmotionButtonsRoot);
    fields.Need("icon", CloseImage);
    fields.Need("activeColor", CloseImageActiveColor);
    fields.Need("inactiveColor", CloseImageInactiveColor);
    fields.Need("buttons", Buttons);
}

void EmotionsButton::Init(GameManager& manager, BattleController& battleController,
                          CharacterModel& character) {
    _battleController = &battleController;
    _character = &character;
    const std::vector<std::string>& emotions =
        manager.References().AvatarsView()[character.AvatarId()].Emotions();
    for (size_t i = 0; i < Buttons.size(); ++i) {
        // Buttons are filled in order: with 8 buttons and 5 emotions the last 3 are hidden, while
        // emotions beyond the last button are not offered.
        if (i < emotions.size()) {
            Buttons[i]->Init(manager, _selection, emotions[i]);
        } else {
            Buttons[i]->Object()->SetActive(false);
        }
    }
}

void EmotionsButton::OnPointerDown(PointerEvent&) {
    // The character is empty after Dispose, and a busy one can't start an emotion, so the press is
    // not even recorded.
    if (!_character || IsBusy(*_character)) return;
    _battleController->BattleUiController->ResetAutoMode();
    _pressed = true;
    ShowPressed(*Object(), true);
}

void EmotionsButton::OnFrame() {
    if (!_pressed) return;
    if (!EmotionButtonsRoot->IsActive()) {
        _timer += static_cast<float>(Time().delta);
        if (_timer > TapDelay) EmotionButtonsRoot->SetActive(true);
    } else if (GetWorld().Single<Pointers>().GetInput()->Touches().size() >= 2) {
        // Emptied before closing, so that the later release of the first finger finds nothing to
        // select.
        _selection.SetItem({});
        SwichOff();
    }
}

void EmotionsButton::OnPointerUp(PointerEvent&) {
    // Checked before SwichOff resets the flag; a cancelled press ends without a click.
    if (_pressed) PlayClickSound(GameManager::Instance());
    SwichOff();
    TrySelect();
}

void EmotionsButton::OnPointerEnter(PointerEvent&) {
    // Sliding back onto the main button withdraws the choice.
    _selection.SetItem({});
    CloseImage->SetColor(CloseImageActiveColor);
}

void EmotionsButton::OnPointerExit(PointerEvent&) { CloseImage->SetColor(CloseImageInactiveColor); }

// Shared by release, cancel, enable and disable. It leaves the selection untouched, because
// OnPointerUp reads it afterwards through TrySelect.
void EmotionsButton::SwichOff() {
    _pressed = false;
    _timer = 0;
    EmotionButtonsRoot->SetActive(false);
    CloseImage->SetColor(CloseImageInactiveColor);
    ShowPressed(*Object(), false);
}

void EmotionsButton::TrySelect() {
    // Resets every choice by hand, so that none keeps its active color for the next opening even
    // if no exit arrived.
    for (const Handle<EmotionButton>& button : Buttons) button->ResetColor();
    // A copy, since the selection is emptied before the listeners run.
    const std::string emotionId = _selection.Item();
    _selection.SetItem({});
    if (!emotionId.empty()) OnSelect.Raise(emotionId);
}

void EmotionsController::Read(Fields& fields) { fields.Need("button", _button); }

void EmotionsController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _character = &battleController.PlayerView();
    _button->Init(manager, battleController, _character->Model());
    _button->OnSelect.Add<&EmotionsController::OnEmotionSelected>(this);
}

void EmotionsController::Dispose() {
    _button->OnSelect.Remove<&EmotionsController::OnEmotionSelected>(this);
    _button->Dispose();
}

void EmotionsController::OnEmotionSelected(const std::string& emotionId) {
    // Stealth ends and the queue is emptied first, so the emotion doesn't wait behind earlier
    // actions.
    _character->SetStealthState(false);
    CharacterModel& character = _character->Model();
    character.Actions().Clear();
    const NodePtr& params = _manager->References().ContentViews()[emotionId].ParamsNode();
    // The length comes from the emotion's own parameters, with 0 as the fallback for "time".
    character.Actions().Add(
        MakeOwned<EmotionAction>(character, emotionId, RawNodeExtension::GetFloat(params, "time", 0)));
}

}  // namespace game
