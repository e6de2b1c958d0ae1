/*
 * Starts the panels of the location's HUD and links them to the battle. Init hands each panel the
 * manager, canvas, camera or battle objects it works with, then listens to the UI selection, which
 * from there on drives the target checker and the mini-map. Notices and speech pass straight
 * through to their panels. Until Init has run, `_manager` and `_battleController` are null.
 */
#include "battle/BattleUiController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/NotificationController.h"
#include "app/hud/SpeechController.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/CharacterSpeechController.h"
#include "location/scene/LocationController.h"
#include "location/scene/MiniMapRenderer.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/Image.h"
#include "ui/follow/FollowPointers.h"

namespace game {

namespace {
constexpr Vector2 ReferenceSize{1920, 1080};
constexpr float NarrowAspect = 1.6f, NarrowMatch = 0.6f;
}  // namespace

void BattleUiContainer::Read(Fields& fields) {
    fields.Need("mainCamera", MainCamera);
    fields.Need("hudCanvas", HudCanvas);
    fields.Need("mainCanvas", MainCanvas);
    fields.Need("overlayCanvas", OverlayCanvas);
    fields.Need("characterSpeech", CharacterSpeechController);
    fields.Need("notifications", NotificationController);
    fields.Need("speech", SpeechController);
    fields.Need("miniMapRenderer", MiniMapRenderer);
    fields.Need("overlayDialogs", OverlayDialogsController);
    // The one optional part: it may stay null, so Init and Dispose test it, while the other panels
    // are used untested.
    fields.Get("followPointer", FollowPointer);
}

void BattleUiController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    Container.OverlayDialogsController->Init(manager, &battleController);
    // Set after the dialogs are ready; Dispose clears it before it disposes them, so the model
    // does not point to a finished controller.
    manager.ModelView.DialogsModel.SetOverlayDialogs(Container.OverlayDialogsController.Get());

    Container.NotificationController->Init(manager);
    Container.SpeechController->Init(manager, *Container.HudCanvas, *Container.MainCamera);
    Container.MiniMapRenderer->Init(*battleController.LocationController,
                                    *battleController.PlayerView().Object());
    if (Container.FollowPointer) Container.FollowPointer->Init(*Container.MainCanvas, *Container.MainCamera);
    Container.CharacterSpeechController->Init(manager, battleController);

    // Subscribed after the panels are initialised, because the handler reaches the mini-map and
    // the player's view.
    _subscriptions.Add<&BattleUiController::OnUiSelectionChanged>(
        battleController.BattleUiModelView.UiSelection.Selected, this);
    const Vector2 screen = Container.MainCanvas->PixelSize();
    // A 1024x768 screen has an aspect of 1.33 and takes the narrow match; 1920x1080 has 1.78 and
    // keeps the scaling the canvas came with.
    if (screen.x / screen.y <= NarrowAspect)
        Container.MainCanvas->SetReferenceSize(ReferenceSize, NarrowMatch);
}

void BattleUiController::Dispose() {
    if (!_manager) return;
    // Ends first, so no selection change reaches a panel that is already disposed.
    _subscriptions.Clear();
    _manager->ModelView.DialogsModel.ClearOverlayDialogs();
    Container.OverlayDialogsController->Dispose();
    Container.NotificationController->Dispose();
    Container.SpeechController->Dispose();
    if (Container.FollowPointer) Container.FollowPointer->Dispose();
    Container.CharacterSpeechController->Dispose();
}

void BattleUiController::EnableUi(bool state) {
    _isEnabled = state;
    Container.MiniMapRenderer->FollowCharacter = state;
}

void BattleUiController::OnUiSelectionChanged(const Selection<UiState>&, const UiState&,
                                              const UiState& state) {
    // `None` counts like `Builder` here: targeting and map following go off and the sound plays.
    const bool main = state == UiState::Main;
    _battleController->PlayerView().UseTargetChecker().SetEnabled(main);
    EnableUi(main);
    if (!main) _manager->SoundManager->PlaySound("sounds_builder_open_plan");
}

void BattleUiController::OnPlayerDead() {
    // This order matters: the handler for `Main` calls EnableUi(true), so the call with false must
    // come last to win.
    _battleController->BattleUiModelView.UiSelection.SetItem(UiState::Main);
    EnableUi(false);
    if (Image* radar = Container.MiniMapRenderer->RadarRenderer.Get()) radar->SetEnabled(false);
}

Canvas* BattleUiController::MainCanvas() const { return Container.MainCanvas.Get(); }
DamageVignetController* BattleUiController::DamageVignet() const { return nullptr; }
TooltipController* BattleUiController::Tooltip() const { return nullptr; }
void BattleUiController::FollowNotify(const std::string&, NotifyHudType, bool) {}

void BattleUiController::Notify(const std::string& text, NotifyHudType type, bool isLimited) {
    Container.NotificationController->Notify(text, type, isLimited);
}

void BattleUiController::Speech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority,
                                const std::string& text, float duration) {
    Container.SpeechController->ShowSpeech(target, type, priority, text, duration);
}

}  // namespace game
