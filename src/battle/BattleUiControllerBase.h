#pragma once

#include "app/scenes/IUiController.h"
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
class StandingNotice;
class StatusController;
enum class NotifyHudPriority;

/// The panels of a location's HUD. A folder that uses one includes its header.
struct BattleUiContainer {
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
    Handle<StandingNotice> RaidNotice;  ///< the warning of raiders, while no speech is seen
    Handle<game::MiniMapRenderer> MiniMapRenderer;
    Handle<game::OverlayDialogsController> OverlayDialogsController;
    Handle<game::FollowPointer> FollowPointer;
};

/// What the scene and its characters need of the HUD, which lies above them.
class BattleUiControllerBase : public ControllerBase, public IUiController {
 public:
    BattleUiContainer Container;

    /// The view of the player's character exists by now; those of the others do not.
    virtual void Init(GameManager& manager, BattleController& battleController) = 0;
    /// A speech bubble over `target`. `text` is a term, `duration` in seconds.
    virtual void Speech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority,
                        const std::string& text, float duration) = 0;
    /// Shows or hides the radar panel.
    virtual void MiniMapEnabled(bool state) = 0;
    /// Switches the automatic mode off.
    virtual void ResetAutoMode() = 0;
    /// Leaves the builder mode and hides the HUD for good.
    virtual void OnPlayerDead() = 0;
    /// The screen point lies on the panels of the build mode.
    virtual bool IsInBuilderMenu(Vector2 screenPoint) const = 0;
};

}  // namespace game
