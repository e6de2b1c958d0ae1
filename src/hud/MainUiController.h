#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Group;
}  // namespace platform

namespace game {

class AttackController;
class AutoUseController;
class BattleController;
class BuilderButtonContoller;
class CharacterController;
class CharacterModel;
class ConnectionController;
class CraftButtonController;
class DurabilityController;
class ExperienceController;
class GameManager;
class HealthController;
class IEnemyTargetController;
class InventoryButtonController;
class QuickButtonController;
class SaleButtonsController;
class SettingsController;
class SneakController;
class SpellButtonController;
class StoreButtonController;
class UseController;

/// The radar panel. MiniMapRenderer draws into its image; the HUD root only shows and hides it.
class MinimapController final : public ControllerBase {
 public:
};

struct MainUiContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootGo;
    Handle<Group> MainUiCanvasGroup;
    Handle<AutoUseController> AutoUseContoller;
    Handle<game::BuilderButtonContoller> BuilderButtonContoller;
    Handle<game::QuickButtonController> QuickButtonController;
    Handle<game::SpellButtonController> SpellButtonController;
    Handle<game::SpellButtonController> SpellButtonController2;
    Handle<game::UseController> UseController;
    Handle<game::SneakController> SneakController;
    Handle<game::AttackController> AttackController;
    Handle<CraftButtonController> CraftButtonContoller;
    Handle<InventoryButtonController> InventoryButtonContoller;
    Handle<game::StoreButtonController> StoreButtonController;
    Handle<game::HealthController> HealthController;
    Handle<game::HealthController> EnemyHealthController;
    Handle<game::ExperienceController> ExperienceController;
    Handle<game::SettingsController> SettingsController;
    Handle<game::ConnectionController> ConnectionController;
    Handle<game::MinimapController> MinimapController;
    Handle<game::SaleButtonsController> SaleButtonsController;
    Handle<game::DurabilityController> DurabilityController;
};

/// The part of a location's HUD that is visible in normal play. It starts and disposes the buttons and bars,
/// and keeps the enemy health bar on the attacked character, or else on the one in view. Template:
/// "hud/MainPanel".
class MainUiController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnFrame() override;

    MainUiContainer Container;

 private:
    void OnVisionChange(IEnemyTargetController* enemy);
    void TargetOnSelected();
    void UpdateEnemyHealth();

    Handle<CharacterController> _character;
    Handle<CharacterModel> _visionTarget;
    Handle<CharacterModel> _modelTarget;
};

}  // namespace game
