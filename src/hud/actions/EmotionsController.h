#pragma once

#include "platform/base/Event.h"
#include "platform/base/Selection.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

#include <string>
#include <vector>

namespace platform {
class Image;
}  // namespace platform

namespace game {

class BattleController;
class CharacterController;
class CharacterModel;
class GameManager;

/// One choice of the emotion picker. It writes its id into the picker's selection while a finger is over it.
class EmotionButton final : public Component, public HoverHandler {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, Selection<std::string>& selection, const std::string& emotionId);
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void ResetColor();

 private:
    Handle<Image> Icon;
    Handle<Image> Background;
    Color ActiveColor, InactiveColor;
    std::string _emotionId;
    Selection<std::string>* _selection = nullptr;
};

/// The picker's main button: holding it opens the panel, and releasing over a choice selects that one. A
/// second finger cancels.
class EmotionsButton final : public ControllerBase, public PressHandler, public HoverHandler {
 public:
    static constexpr float TapDelay = 0.6f;  ///< seconds of holding that open the panel

    void Read(Fields& fields) override;
    void Init(GameManager& manager, BattleController& battleController, CharacterModel& character);
    void Dispose() override { _character = nullptr; }
    void OnEnable() override { SwichOff(); }
    void OnDisable() override { SwichOff(); }
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

    Event<const std::string&> OnSelect;

 private:
    void SwichOff();  // switch off
    void TrySelect();

    Handle<SceneObject> EmotionButtonsRoot;
    Handle<Image> CloseImage;
    Color CloseImageActiveColor, CloseImageInactiveColor;
    std::vector<Handle<EmotionButton>> Buttons;

    BattleController* _battleController = nullptr;
    Handle<CharacterModel> _character;
    Selection<std::string> _selection;  // the emotion under the finger, or empty
    float _timer = 0;
    bool _pressed = false;
};

/// Plays the emotion that the picker selects. Template: "hud/Emotions".
class EmotionsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;

 private:
    void OnEmotionSelected(const std::string& emotionId);

    Handle<EmotionsButton> _button;
    GameManager* _manager = nullptr;
    Handle<CharacterController> _character;
};

}  // namespace game
