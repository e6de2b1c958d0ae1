#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace game {

class AlphaAnimation;
class BattleController;
class CharacterModel;
class GameManager;

struct DeathScreenContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<Label> CaptionLabel;
    Handle<Label> ReasonLabel;
    Handle<Label> TimeLife;
    Handle<SceneObject> WeaponCellGo;
    Handle<Image> WeaponIcon;
    Handle<Button> ReviveButton;
    Handle<AlphaAnimation> BackgrounAnimation;  ///< fades the background in
};

/// Shows how the player's character died. Its button loads the scene of the player's map position, which the
/// death has moved home; starting that scene revives the character. Template: "hud/DeathScreen".
class DeathScreenController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);

    DeathScreenContainer Container;

 private:
    void OnPlayerCharacterDead();
    void ShowCause(const CharacterModel& character);
    void OnReviveButtonClick();

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
};

}  // namespace game
