#include "hud/actions/EmotionsController.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/tasks/TimedActions.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiController.h"
#include "battle/characters/CharacterController.h"
#include "design/RawNodeExtension.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "hud/HudHelpers.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"

namespace game {

void EmotionButton::Read(Fields& fields) {
    fields.Need("icon", _icon);
    fields.Need("background", _background);
    fields.Need("activeColor", _activeColor);
    fields.Need("inactiveColor", _inactiveColor);
}

void EmotionButton::Init(GameManager& manager, Selection<std::string>& selection,
                         const std::string& emotionId) {
    _emotionId = emotionId;
    _selection = &selection;
    SetIcon(*_icon, manager.LoadManager->GetSprite(manager.References().ContentViews()[emotionId].Sprite()));
    ResetColor();
    Object()->SetActive(true);
}

void EmotionButton::OnPointerEnter(PointerEvent&) {
    _background->SetColor(_activeColor);
    _selection->SetItem(_emotionId);
}

void EmotionButton::OnPointerExit(PointerEvent&) {
    ResetColor();
    _selection->SetItem({});
}

void EmotionButton::ResetColor() { _background->SetColor(_inactiveColor); }

void EmotionsButton::Read(Fields& fields) {
    fields.Need("panel", _emotionButtonsRoot);
    fields.Need("icon", _closeImage);
    fields.Need("activeColor", _closeImageActiveColor);
    fields.Need("inactiveColor", _closeImageInactiveColor);
    fields.Need("buttons", _buttons);
}

void EmotionsButton::Init(GameManager& manager, BattleController& battleController,
                          CharacterModel& character) {
    _battleController = &battleController;
    _character = &character;
    const std::vector<std::string>& emotions =
        manager.References().AvatarsView()[character.AvatarId()].Emotions();
    for (size_t i = 0; i < _buttons.size(); ++i) {
        if (i < emotions.size()) {
            _buttons[i]->Init(manager, _selection, emotions[i]);
        } else {
            _buttons[i]->Object()->SetActive(false);
        }
    }
}

void EmotionsButton::OnPointerDown(PointerEvent&) {
    if (!_character || IsBusy(*_character)) return;
    _battleController->BattleUiController->ResetAutoMode();
    _pressed = true;
    ShowPressed(*Object(), true);
}

void EmotionsButton::OnFrame() {
    if (!_pressed) return;
    if (!_emotionButtonsRoot->IsActive()) {
        _timer += static_cast<float>(Time().delta);
        if (_timer > TapDelay) _emotionButtonsRoot->SetActive(true);
    } else if (GetWorld().Single<Pointers>().GetInput()->Touches().size() >= 2) {
        _selection.SetItem({});
        SwichOff();
    }
}

void EmotionsButton::OnPointerUp(PointerEvent&) {
    SwichOff();
    TrySelect();
}

void EmotionsButton::OnPointerEnter(PointerEvent&) {
    _selection.SetItem({});
    _closeImage->SetColor(_closeImageActiveColor);
}

void EmotionsButton::OnPointerExit(PointerEvent&) { _closeImage->SetColor(_closeImageInactiveColor); }

void EmotionsButton::SwichOff() {
    _pressed = false;
    _timer = 0;
    _emotionButtonsRoot->SetActive(false);
    _closeImage->SetColor(_closeImageInactiveColor);
    ShowPressed(*Object(), false);
}

void EmotionsButton::TrySelect() {
    for (const Handle<EmotionButton>& button : _buttons) button->ResetColor();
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
    _character->SetStealthState(false);
    CharacterModel& character = _character->Model();
    character.Actions().Clear();
    const NodePtr& params = _manager->References().ContentViews()[emotionId].ParamsNode();
    character.Actions().Add(
        MakeOwned<EmotionAction>(character, emotionId, RawNodeExtension::GetFloat(params, "time", 0)));
}

}  // namespace game
