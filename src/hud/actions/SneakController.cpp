/*
 * Toggles the character's stealth and shows the result with a pair of icons. A press only asks the
 * character controller for the opposite state; the icons follow when the stealth state reports its
 * change. A full "defecate" resource ends stealth from here as well. BufferedButton handles the
 * release and can hold a press back until later.
 */
#include "hud/actions/SneakController.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "rules/IState.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/states/State.h"

namespace game {

void SneakContainer::Read(Fields& fields) {
    fields.Need("activeIcon", ActiveSprite);
    fields.Need("inactiveIcon", InactiveSprite);
}

void SneakController::Init(GameManager& manager, BattleController& battleController) {
    Attach(manager, battleController.Character());
    // Must be set before SetActive, which uses it at once if the character is already in stealth.
    _battleController = &battleController;
    _characterController = &battleController.PlayerView();
    SetActive(_characterController->CheckStealth());
    // The character may have no stealth state, and then there is nothing to listen to.
    if (IState* stealth = _characterController->StealthState()) {
        _subscriptions.Add<&SneakController::OnStealthStateChanged>(stealth->Changed, this);
    }
    _subscriptions.Add<&SneakController::DefecateResourceOnChanged>(
        Need(battleController.Character(), "defecate").Changed, this);
}

void SneakController::Dispose() {
    BufferedButton::Dispose();
    _characterController = nullptr;
}

void SneakController::OnPointerUp(PointerEvent& event) {
    if (IsPressBuffered()) return DropPress();  // a second press takes the first one back
    BufferedButton::OnPointerUp(event);
}

void SneakController::OnPress() {
    PlayClickSound(GameManager::Instance());
    // The flag stays as it is here; SetActive changes it when the state's event arrives.
    _characterController->SetStealthState(!_isActive);
}

void SneakController::SetActive(bool state) {
    _isActive = state;
    Container.ActiveSprite->SetEnabled(state);
    Container.InactiveSprite->SetEnabled(!state);
    // Entering stealth by any route switches the automatic mode off; leaving it does not touch
    // that mode.
    if (state) _battleController->BattleUiController->ResetAutoMode();
    ShowPressed(*Object(), false);
}

void SneakController::OnStealthStateChanged(IState& state) { SetActive(state.Activated()); }

void SneakController::DefecateResourceOnChanged() {
    if (!IsFull(Need(_characterController->Model(), "defecate"))) return;
    // Set directly, so the icons are right even if no change event follows.
    SetActive(false);
    _characterController->SetStealthState(false);
}

}  // namespace game
