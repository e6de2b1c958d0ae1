/*
 * Gives the animator whatever weapon the model has now, whenever the weapon cell changes or the
 * weapon breaks. The constructor hooks up the cell's events and the stack already in the cell,
 * then draws it; later stacks are drawn and hooked up as they are added. A break comes through the
 * stack's own DurabilityChanged, not through the cell, and ends in the same Update with its flag
 * set. Dispose ends both kinds of listening.
 */
#include "battle/characters/CharacterWeaponView.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "design/References.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/scene/LocationController.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/services/Localisation.h"

namespace game {

namespace {
// Text key used when the stack's view names no message of its own.
constexpr std::string_view WeaponBrokenNotify = "notify_weapon_broken";
}

CharacterWeaponView::CharacterWeaponView(GameManager& manager, BattleController& battleController,
                                         CharacterController& character)
    : _manager(manager), _battleController(battleController), _character(character) {
    TagInventoryCell& weaponCell = character.ModelView().GetEquipCell("weapon");
    _subscriptions.Add<&CharacterWeaponView::OnWeaponAdded>(weaponCell.StackAdded, this);
    _subscriptions.Add<&CharacterWeaponView::OnWeaponRemoved>(weaponCell.StackRemoved, this);
    // StackAdded tells of later changes only, so a weapon that is already in the cell has to be
    // hooked up here.
    WeaponDurabilityListening(character.Model().WeaponStack());
    Update(false);
}

void CharacterWeaponView::Update(bool broken) {
    CharacterModel& model = _character.Model();
    CharacterAnimatorController& animator = _character.AnimatorController();
    // Weapon() is used unchecked, so it must give a weapon even when the cell is empty.
    const WeaponView& view = _manager.References().WeaponViews()[model.Weapon().Id()];
    if (broken) animator.BreakWeapon(_battleController.LocationController->Container.LocationTransform.Get());
    animator.SetWeapon(view.AnimationId(), &_character, model.WeaponStack(), false);

    // The enemy marker's collider follows the vision range for player-created characters alone.
    // With a radius of 5 and a range of 8 it is set to 8; an equal radius is left untouched.
    CapsuleCollider* zone = _character.CharacterContainer->EnemyMarckController->Container.Collider.Get();
    if (zone && model.IsPlayerCreated() && zone->Radius() != view.VisionRange())
        zone->SetRadius(view.VisionRange());
}

void CharacterWeaponView::OnWeaponAdded(IInventoryCell&, IInventoryStack& stack) {
    _character.Model().ClearAttackCount();
    Update(false);
    WeaponDurabilityListening(&stack);
}

void CharacterWeaponView::OnWeaponRemoved() {
    _character.Model().ClearAttackCount();
    Update(false);
    DetachWeapon();
}

void CharacterWeaponView::WeaponDurabilityListening(IInventoryStack* stack) {
    // A character other than the player, a null stack and a stack without durability all give null
    // here and get no listener.
    if (auto* weapon = _character.IsPlayer() ? dynamic_cast<DurabilityInventoryStack*>(stack) : nullptr) {
        weapon->DurabilityChanged.Add<&CharacterWeaponView::OnWeaponDurabilityChanged>(this);
    }
}

/// Finds nothing after a removal, on purpose: a weapon that breaks leaves its cell before it reports the
/// break.
void CharacterWeaponView::DetachWeapon() {
    CharacterModel* model = _character.FindModel();
    if (auto* weapon = model ? dynamic_cast<DurabilityInventoryStack*>(model->WeaponStack()) : nullptr) {
        weapon->DurabilityChanged.Remove<&CharacterWeaponView::OnWeaponDurabilityChanged>(this);
    }
}

void CharacterWeaponView::OnWeaponDurabilityChanged(DurabilityInventoryStack& stack, int, int newDurability) {
    // A drop from 2 to 1 changes nothing on screen; reaching 0 is the break. The flag silences a
    // stack that had left the cell before Dispose, since DetachWeapon could not find it there.
    if (newDurability > 0 || _disposed) return;
    // Comes before the tool check, so a broken tool also falls to pieces and is replaced in the
    // hands.
    Update(true);
    // An axe that breaks at work is reported as a tool.
    if (_character.IsUsingTool()) return;
    const std::string& notify = _manager.References().InventoryStackViews()[stack.Id()].BrokenNotify();
    _battleController.UiController()->FollowNotify(
        Localisation::Instance().Translate(notify.empty() ? WeaponBrokenNotify : notify), NotifyHudType::Bad,
        false);
}

void CharacterWeaponView::Dispose() {
    _subscriptions.Clear();
    DetachWeapon();
    _disposed = true;
}

}  // namespace game
