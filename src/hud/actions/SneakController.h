#pragma once

#include "hud/HudButton.h"

namespace platform {
class Image;
}  // namespace platform

namespace game {

class BattleController;
class CharacterController;
class IState;

struct SneakContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> ActiveSprite;
    Handle<Image> InactiveSprite;
};

/// The sneak button. It shows the character's stealth state, whoever changes it. A press during an unbroken
/// action, such as the last swing of a tool, counts when that ends.
class SneakController final : public HudButton {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(BattleController& battleController);
    void Dispose() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    SneakContainer Container;

 private:
    void SetActive(bool state);
    void OnStealthStateChanged(IState& state);
    void DefecateResourceOnChanged();

    BattleController* _battleController = nullptr;
    Handle<CharacterController> _characterController;  // empty after Dispose
    bool _isActive = false;
    bool _isQueued = false;  // a press waits
};

}  // namespace game
