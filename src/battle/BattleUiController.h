#pragma once

#include "app/scenes/IUiController.h"
#include "battle/BattleUiModelView.h"
#include "platform/base/Subscriptions.h"
#include "ui/ControllerBase.h"

namespace platform {
class Camera;
}

namespace game {

class BattleController;
class BuildButtonsController;
class BuilderUiController;
class CharacterSpeechController;
class DeathScreenController;
class DpadController;
class EmotionsController;
class FollowPointer;
class GameManager;
class IResource;
class InventoryUiController;
class MainUiController;
class MiniMapRenderer;
class NotificationController;
class OverlayDialogsController;
class SpeechController;
class StatusController;
enum class NotifyHudPriority;

struct BattleUiContainer {
    void Read(Fields& fields);

    Handle<Camera> MainCamera;
    Handle<Canvas> HudCanvas;   ///< floating texts and speech bubbles
    Handle<Canvas> MainCanvas;  ///< the HUD panels
    Handle<Canvas> OverlayCanvas;
    Handle<game::CharacterSpeechController> CharacterSpeechController;
    Handle<game::MainUiController> MainUiController;
    Handle<game::BuilderUiController> BuilderUiController;
    Handle<game::BuildButtonsController> BuildButtonsController;
    Handle<game::InventoryUiController> InventoryUiController;
    Handle<game::DpadController> DpadController;
    Handle<game::EmotionsController> EmotionsController;
    Handle<game::TooltipController> TooltipController;
    Handle<game::DeathScreenController> DeathScreenController;
    Handle<game::DamageVignetController> DamageVignetController;
    Handle<StatusController> FollowStats;
    Handle<game::NotificationController> NotificationController;
    Handle<game::SpeechController> SpeechController;
    Handle<game::MiniMapRenderer> MiniMapRenderer;
    Handle<game::OverlayDialogsController> OverlayDialogsController;
    Handle<game::FollowPointer> FollowPointer;
};

/// The root of a location's HUD: starts and disposes its panels in a fixed order, switches between the main
/// and the builder mode, and is where views post notices and speech bubbles. Wired in
/// templates/battle/LocationScene.json.
class BattleUiController final : public ControllerBase, public IUiController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    /// The view of the player's character exists by now; those of the others do not.
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnFrame() override;

    BattleUiContainer Container;

    void EnableUi(bool state) override;
    DamageVignetController* DamageVignet() const override;
    Canvas* MainCanvas() const override;
    TooltipController* Tooltip() const override;
    void FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) override;
    void Notify(const std::string& text, NotifyHudType type, bool isLimited) override;

    /// A speech bubble over `target`. `text` is a term, `duration` in seconds.
    void Speech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority, const std::string& text,
                float duration);
    /// Shows or hides the radar panel.
    void MiniMapEnabled(bool state);
    /// Switches the automatic mode off.
    void ResetAutoMode();
    /// Leaves the builder mode and hides the HUD for good.
    void OnPlayerDead();

 private:
    void OnHealthChanged(IResource& health, double oldValue, double newValue);
    void OnUiSelectionChanged(const Selection<UiState>&, const UiState&, const UiState& state);

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Subscriptions _subscriptions;
    bool _isEnabled = true;
};

}  // namespace game
