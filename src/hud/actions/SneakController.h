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

    Handle<Image> ActiveSprite;
    Handle<Image> InactiveSprite;
};

/// The sneak button. It shows the character's stealth state, whoever changes it.
class SneakController final : public BufferedButton {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnPointerUp(PointerEvent& event) override;

    SneakContainer Container;

 private:
    void OnPress() override;
    void SetActive(bool state);
    void OnStealthStateChanged(IState& state);
    void DefecateResourceOnChanged();

    BattleController* _battleController = nullptr;
    Handle<CharacterController> _characterController;  // empty after Dispose
    bool _isActive = false;
};

}  // namespace game
