/*
 * Switches the battle UI into building mode on a press and back to the main mode when one of two
 * needs becomes full. Away from home Init hides the object and returns before it attaches or
 * subscribes anything, so the handlers may rely on a set battle controller.
 */
#include "hud/menu/BuilderButtonContoller.h"

#include "actors/CharacterModel.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/BattleUiModelView.h"
#include "builder/scene/BuilderController.h"
#include "platform/base/Selection.h"
#include "rules/IResource.h"
#include "rules/resources/ConsumableResource.h"

namespace game {

void BuilderButtonContoller::Init(GameManager& manager, BattleController& battleController) {
    const bool isHome =
        battleController.BattleUiModelView.LocationSelection.Item() == LocationState::HomeLocationState;
    Object()->SetActive(isHome);
    if (!isHome) return;
    _battleController = &battleController;
    Attach(manager, battleController.Character());
    _subscriptions.Add<&BuilderButtonContoller::OnHit>(battleController.Character().OnHit, this);
    // Both needs share one handler, which receives the need that changed and so tests only that
    // one.
    for (const char* id : {"defecate", "cleanliness"}) {
        _subscriptions.Add<&BuilderButtonContoller::OnNeedChanged>(
            Need(battleController.Character(), id).Changed, this);
    }
}

void BuilderButtonContoller::OnPress() {
    // OnNeedChanged recognises building mode by this selection, so it has to be set along with the
    // builder controller's own mode.
    _battleController->BattleUiModelView.UiSelection.SetItem(UiState::Builder);
    _battleController->BuilderController->ChangeBuilderMode(true);
}

// Whoever is attacked meanwhile has no more use for the building mode. Hunger, thirst and stakes hurt without
// a weapon.
void BuilderButtonContoller::OnHit(CharacterModel&, int, Vector3, const WeaponDescription* weapon, int,
                                   const std::string&) {
    if (weapon) DropPress();
}

void BuilderButtonContoller::OnNeedChanged(IResource& need) {
    Selection<UiState>& mode = _battleController->BattleUiModelView.UiSelection;
    // Needs also change in other UI modes, which must not be replaced by Main. The cast is
    // unchecked: whatever is added to the list in Init must be a ConsumableResource.
    if (mode.Item() != UiState::Builder || !IsFull(static_cast<ConsumableResource&>(need))) return;
    _battleController->BuilderController->ChangeBuilderMode(false);
    mode.SetItem(UiState::Main);
}

}  // namespace game
