#pragma once

#include "hud/HudButton.h"

namespace game {

class BattleController;
class IResource;
class WeaponDescription;

/// The builder button controller: enters the building mode, at home only. An urgent need for relief or a
/// wash throws the player out of that mode again.
class BuilderButtonContoller final : public BufferedButton {
 public:
    void Init(GameManager& manager, BattleController& battleController);

 private:
    void OnPress() override;
    void OnHit(CharacterModel&, int, Vector3, const WeaponDescription* weapon, int, const std::string&);
    void OnNeedChanged(IResource& need);

    BattleController* _battleController = nullptr;  // null away from home
};

}  // namespace game
