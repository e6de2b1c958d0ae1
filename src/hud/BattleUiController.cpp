/*
 * Sets up the parts of the battle screen and switches them together between normal play, building
 * and the player's death. Init hands the manager and the battle to the parts and then listens to
 * two signals: the UI selection, which swaps the main panels for the builder, and the player's
 * health, which can set off the vignette. Both the selection and death go through EnableUi, whose
 * last state also decides whether a loss of health is shown. The remaining methods pass texts and
 * queries on to the part in charge.
 */
#include "hud/BattleUiController.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/DamageVignetController.h"
#include "app/hud/NotificationController.h"
#include "app/hud/SpeechController.h"
#include "app/hud/StandingNotice.h"
#include "app/hud/TooltipController.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/CharacterSpeechController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "builder/ui/BuildButtonsController.h"
#include "builder/ui/BuilderUiController.h"
#include "dialogs/frame/InventoryUiController.h"
#include "hud/MainUiController.h"
#include "hud/actions/AutoUseController.h"
#include "hud/actions/DpadController.h"
#include "hud/actions/EmotionsController.h"
#include "hud/panels/DeathScreenController.h"
#include "hud/status/StatusController.h"
#include "location/scene/LocationController.h"
#include "location/scene/MiniMapRenderer.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/follow/FollowPointers.h"

namespace game {

namespace {
constexpr float LowHealth = 0.2f;  // of the maximum
}  // namespace

void BattleUiController::Read(Fields& fields) {
    fields.Need("mainCamera", Container.MainCamera);
    fields.Need("hudCanvas", Container.HudCanvas);
    fields.Need("mainCanvas", Container.MainCanvas);
    fields.Need("overlayCanvas", Container.OverlayCanvas);
    fields.Need("characterSpeech", Container.CharacterSpeechController);
    fields.Need("mainPanel", Container.MainUiController);
    fields.Need("inventoryUi", Container.InventoryUiController);
    fields.Need("builderPanel", Container.BuilderUiController);
    fields.Need("buildButtons", Container.BuildButtonsController);
    fields.Need("joystick", Container.DpadController);
    fields.Need("emotions", Container.EmotionsController);
    fields.Need("tooltip", Container.TooltipController);
    fields.Need("deathScreen", Container.DeathScreenController);
    fields.Need("vignette", Container.DamageVignetController);
    fields.Need("status", Container.FollowStats);
    fields.Need("notifications", Container.NotificationController);
    fields.Need("speech", Container.SpeechController);
    fields.Need("raidNotice", Container.RaidNotice);
    fields.Need("miniMapRenderer", Container.MiniMapRenderer);
    fields.Need("overlayDialogs", Container.OverlayDialogsController);
    fields.Need("followPointer", Container.FollowPointer);
}

// The battle must already have its player, character and location, since all three are used here.
// Its address is kept, so it has to outlive this controller's use.
void BattleUiController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    Container.OverlayDialogsController->Init(manager, &battleController);
    // The dialogs model belongs to the manager and not to this screen, so Dispose has to take the
    // pointer out again.
    manager.ModelView.DialogsModel.SetOverlayDialogs(Container.OverlayDialogsController.Get());

    Container.MainUiController->Init(manager, battleController);
    Container.BuilderUiController->Init(manager, battleController);
    Container.BuildButtonsController->Init(manager, battleController);
    Container.InventoryUiController->Init(manager, battleController);
    Container.DpadController->Init(battleController);
    Container.EmotionsController->Init(manager, battleController);
    Container.NotificationController->Init(manager);
    Container.SpeechController->Init(manager, *Container.HudCanvas, *Container.MainCamera);
    Container.SpeechController->KeepClear(*battleController.PlayerView().Object());
    Container.MiniMapRenderer->Init(*battleController.LocationController,
                                    *battleController.PlayerView().Object());
    Container.DeathScreenController->Init(manager, battleController);
    Container.FollowPointer->Init(*Container.MainCanvas, *Container.MainCamera);
    Container.FollowStats->Init(manager, battleController);
    Container.CharacterSpeechController->Init(manager, battleController);

    // Subscribed only after the parts are set up, because a change of selection reaches into
    // several of them at once.
    _subscriptions.Add<&BattleUiController::OnUiSelectionChanged>(
        battleController.BattleUiModelView.UiSelection.Selected, this);
    _subscriptions.Add<&BattleUiController::OnHealthChanged>(
        battleController.Character().Stats()["health"].AmountChanged, this);
}

void BattleUiController::Dispose() {
    // The manager is null until Init has run, and then there is nothing to undo.
    if (!_manager) return;
    // Signals are cut off first, so that no change of selection or health reaches parts that are
    // already disposed.
    _subscriptions.Clear();
    _manager->ModelView.DialogsModel.ClearOverlayDialogs();
    const BattleUiContainer& ui = Container;
    // After the player's death the inventory has been disposed once already, so its Dispose has to
    // allow a second call.
    DisposeAll({ui.OverlayDialogsController, ui.DpadController, ui.EmotionsController, ui.MainUiController,
                ui.BuilderUiController, ui.BuildButtonsController, ui.InventoryUiController,
                ui.NotificationController, ui.SpeechController, ui.DeathScreenController, ui.FollowPointer,
                ui.FollowStats, ui.CharacterSpeechController});
}

void BattleUiController::OnFrame() { Container.DpadController->CallUpdate(); }

void BattleUiController::EnableUi(bool state) {
    // Kept for OnHealthChanged, which shows no vignette while the panels are off, be it in the
    // builder or after death.
    _isEnabled = state;
    Container.MainUiController->Container.RootGo->SetActive(state);
    Container.DpadController->DpadContainer.DpadObject->SetActive(state);
    // The joystick has two switches, the object on the screen and the controller itself; they have
    // to change together.
    Container.DpadController->SetEnabled(state);
    Container.EmotionsController->Object()->SetActive(state);
    Container.MiniMapRenderer->FollowCharacter = state;
    Container.FollowStats->SetVisible(state);
}

void BattleUiController::MiniMapEnabled(bool state) {
    // Switches the minimap's own object, which EnableUi leaves alone, so the choice made here
    // outlasts a visit to the builder.
    Container.MainUiController->Container.MinimapController->Object()->SetActive(state);
}

void BattleUiController::ResetAutoMode() {
    Container.MainUiController->Container.AutoUseContoller->SetButtonActive(false);
}

bool BattleUiController::IsInBuilderMenu(Vector2 screenPoint) const {
    return Container.BuilderUiController->IsInMenu(screenPoint);
}

void BattleUiController::OnHealthChanged(IResource& health, double oldValue, double newValue) {
    // Only a loss counts, and each further loss below the limit shows the vignette again. With a
    // maximum of 100, a fall from 25 to 19 shows it; a fall from 25 to 21 does not, nor does
    // healing from 15 to 18. The cast is not checked, so the resource subscribed to in Init must
    // be a limited one.
    if (newValue < oldValue && _isEnabled &&
        newValue / static_cast<LimitedResource&>(health).Maximum() < LowHealth) {
        Container.DamageVignetController->Show();
    }
}

void BattleUiController::OnUiSelectionChanged(const Selection<UiState>&, const UiState&,
                                              const UiState& state) {
    // Every state other than Main is treated as building.
    const bool main = state == UiState::Main;
    _battleController->PlayerView().UseTargetChecker().SetEnabled(main);
    EnableUi(main);
    Container.BuilderUiController->Enable(!main);
    // Fading leaves the canvas object active, so bubbles that are still running can be seen again
    // on the way back.
    Container.HudCanvas->Object()->Find<Group>()->SetAlpha(main ? 1 : 0);  // bubbles would cover the draft
    if (!main) {
        _manager->SoundManager->PlaySound("sounds_builder_open_plan");
        // Nothing here turns auto use on again, so it stays off after the builder is closed.
        ResetAutoMode();
    }
}

void BattleUiController::OnPlayerDead() {
    // Must come before the lines below. If the builder was open, this change runs
    // OnUiSelectionChanged, which switches the main panels and the use target checker on; done
    // later, it would bring them back for a dead player.
    _battleController->BattleUiModelView.UiSelection.SetItem(UiState::Main);
    EnableUi(false);
    // The radar image is optional, unlike the parts used around it.
    if (Image* radar = Container.MiniMapRenderer->RadarRenderer.Get()) radar->SetEnabled(false);
    Container.DamageVignetController->ShowInstant();
    Container.OverlayDialogsController->HideAll();
    CharacterController& player = _battleController->PlayerView();
    Container.SpeechController->HideSpeech(*player.Object());
    player.UseTargetChecker().SetEnabled(false);
    player.EnemyTargetChecker().SetEnabled(false);
    Container.InventoryUiController->Dispose();
}

Canvas* BattleUiController::MainCanvas() const { return Container.MainCanvas.Get(); }
DamageVignetController* BattleUiController::DamageVignet() const {
    return Container.DamageVignetController.Get();
}
TooltipController* BattleUiController::Tooltip() const { return Container.TooltipController.Get(); }

// The text goes to the status display, which EnableUi hides together with the panels. Notify uses
// the notification controller, which EnableUi does not touch.
void BattleUiController::FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) {
    Container.FollowStats->Notify(text, type, isLimited);
}

void BattleUiController::Notify(const std::string& text, NotifyHudType type, bool isLimited) {
    Container.NotificationController->Notify(text, type, isLimited);
}

void BattleUiController::Speech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority,
                                const std::string& text, float duration) {
    // Searches upwards, as the target may be a part of the character. A target without a character
    // is never held back.
    const auto* speaker = target.FindAbove<CharacterController>();
    if (speaker && speaker->AttackTag() == "enemy") {
        // A party raises the alarm as one: their bubbles would say the same, and hide the fight.
        if (_enemySpeaker && _enemySpeaker != &target &&
            Container.SpeechController->IsSpeaking(*_enemySpeaker))
            return;
        // Remembers the last enemy that was let through. While A's bubble is up, a text from B is
        // dropped for good, whatever its priority, but A itself may speak again. Once A is silent,
        // B gets through and takes its place here.
        _enemySpeaker = &target;
    }
    Container.SpeechController->ShowSpeech(target, type, priority, text, duration);
}

}  // namespace game
