/*
 * Binds the controls of the main panel to their template, starts and disposes them together, and
 * passes the frame on to those that need it. It also chooses whose health the enemy bar shows. Two
 * events of the player's view feed that choice, the enemy in sight and the selected target; each
 * handler stores its own character and then calls UpdateEnemyHealth, which decides between the
 * two. Init must run before the first event, as the handlers read the view stored there.
 */
#include "hud/MainUiController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "app/GameManager.h"
#include "app/hud/MenuButtons.h"
#include "app/hud/bars/ExperienceController.h"
#include "app/hud/bars/HealthController.h"
#include "app/scenes/IUiController.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "hud/actions/AttackController.h"
#include "hud/actions/AutoUseController.h"
#include "hud/actions/QuickButtonController.h"
#include "hud/actions/SneakController.h"
#include "hud/actions/SpellButtonController.h"
#include "hud/menu/BuilderButtonContoller.h"
#include "hud/menu/SaleButtonController.h"
#include "hud/panels/DurabilityController.h"
#include "hud/use/UseController.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Group.h"

namespace game {

void MainUiContainer::Read(Fields& fields) {
    RootGo = fields.Object();
    fields.Need("group", MainUiCanvasGroup);
    fields.Need("autoUse", AutoUseContoller);
    fields.Need("builder", BuilderButtonContoller);
    fields.Need("quick", QuickButtonController);
    fields.Need("spell", SpellButtonController);
    fields.Need("spell2", SpellButtonController2);
    fields.Need("use", UseController);
    fields.Need("sneak", SneakController);
    fields.Need("attack", AttackController);
    fields.Need("craft", CraftButtonContoller);
    fields.Need("inventory", InventoryButtonContoller);
    fields.Need("store", StoreButtonController);
    fields.Need("health", HealthController);
    fields.Need("enemyHealth", EnemyHealthController);
    fields.Need("experience", ExperienceController);
    fields.Need("settings", SettingsController);
    fields.Need("connection", ConnectionController);
    fields.Need("minimap", MinimapController);
    fields.Need("sales", SaleButtonsController);
    fields.Need("durability", DurabilityController);
}

// The order is that in which the controls hear of the action queue's changes.
void MainUiController::Init(GameManager& manager, BattleController& battleController) {
    Container.UseController->Init(manager, battleController);
    Container.SneakController->Init(manager, battleController);
    Container.AttackController->Init(manager, battleController);
    Container.AutoUseContoller->Init(manager, battleController);
    Container.BuilderButtonContoller->Init(manager, battleController);
    Container.HealthController->Init(manager);
    // The player's bar gets its character once, here. The enemy bar below is only initialised, and
    // UpdateEnemyHealth attaches it when there is somebody to show.
    Container.HealthController->Attach(battleController.Character());
    Container.EnemyHealthController->Init(manager);
    Container.ExperienceController->Init(manager, battleController);
    Container.SettingsController->Init(manager);
    Container.ConnectionController->Init(manager);
    Container.InventoryButtonContoller->Init(manager, battleController);
    Container.CraftButtonContoller->Init(manager, battleController);
    Container.StoreButtonController->Init(manager, battleController);
    Container.DurabilityController->Init(manager, *battleController.CharacterModelView());
    Container.QuickButtonController->Init(manager, battleController);
    Container.SpellButtonController->Init(manager, battleController);
    Container.SpellButtonController2->Init(manager, battleController);
    // The sale buttons are started at home only, though the container holds them in each location.
    if (battleController.IsHome())
        Container.SaleButtonsController->Init(manager, battleController.UiController()->Tooltip());

    _character = &battleController.PlayerView();
    _subscriptions.Add<&MainUiController::OnVisionChange>(_character->EnemyTargetChecker().OnVisionChange,
                                                          this);
    _subscriptions.Add<&MainUiController::TargetOnSelected>(_character->Target.Selected, this);
}

// Disposes the sale buttons and the minimap as well, though Init starts the former only at home
// and the latter not at all. Their Dispose must therefore work without an Init before it. A
// control added to Init belongs in this list too.
void MainUiController::Dispose() {
    ControllerBase::Dispose();
    const MainUiContainer& ui = Container;
    DisposeAll({ui.SaleButtonsController, ui.UseController, ui.SneakController, ui.AttackController,
                ui.AutoUseContoller, ui.BuilderButtonContoller, ui.HealthController, ui.EnemyHealthController,
                ui.ExperienceController, ui.SettingsController, ui.MinimapController,
                ui.InventoryButtonContoller, ui.CraftButtonContoller, ui.StoreButtonController,
                ui.DurabilityController, ui.QuickButtonController, ui.SpellButtonController,
                ui.SpellButtonController2, ui.ConnectionController});
}

// A buffered press comes first: in the automatic mode a swing follows the last one at once.
void MainUiController::OnFrame() {
    Container.SneakController->CallUpdate();
    Container.BuilderButtonContoller->CallUpdate();
    Container.AutoUseContoller->CallUpdate();
}

// The enemy in sight is stored even while a selected target has the bar, so that the bar can fall
// back on it when the selection ends. A null enemy clears it.
void MainUiController::OnVisionChange(IEnemyTargetController* enemy) {
    _visionTarget = enemy ? enemy->CharacterModel() : nullptr;
    UpdateEnemyHealth();
}

// No selected item, or one without a model, leaves this null and hands the bar to the enemy in
// sight. With A selected and B in sight the bar shows A; once A is deselected it shows B.
void MainUiController::TargetOnSelected() {
    const CharacterController* target = _character->Target.Item().Get();
    _modelTarget = target ? target->FindModel() : nullptr;
    UpdateEnemyHealth();
}

// Detaches first in every case: the bar then lets go of the former enemy before it takes the next,
// and stays detached when both handles are empty.
void MainUiController::UpdateEnemyHealth() {
    Container.EnemyHealthController->Detach();
    if (CharacterModel* enemy = _modelTarget ? _modelTarget.Get() : _visionTarget.Get()) {
        Container.EnemyHealthController->Attach(*enemy);
    }
}

}  // namespace game
