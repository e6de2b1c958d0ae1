/*
 * Turns a held button into a chain of follow and attack actions in the character's queue. The
 * pointer events only set the pressed flag and the character state; OnFrame starts the next action
 * whenever the flag is up and none of its own is pending. Completed handlers clear
 * _currentAttackAction or replace it, which lets the next frame continue the chain.
 * ActionsOnChanged compares the queue's head with that handle to tell its own actions from foreign
 * ones. Apart from this, the weapon cell's events keep the icon and the durability fill up to
 * date.
 */
#include "hud/actions/AttackController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/actions/EntityAction.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/actions/movement/FollowActions.h"
#include "actors/weapons/WeaponDescription.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "design/References.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/model/LocationModel.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/animation/Animator.h"
#include "platform/animation/AnimatorId.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"
#include "world/player/Player.h"

#include <utility>

namespace game {

void AttackContainer::Read(Fields& fields) {
    RootTransform = fields.Object();
    fields.Need("icon", IconSprite);
    fields.Need("durability", DurabilitySprite);
    fields.Need("defaultIcon", DefaultIconSprite);
    fields.Need("animator", Animator);
}

void AttackController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    _characterModel = &battleController.Character();
    CharacterController& view = battleController.PlayerView();
    _subscriptions.Add<&AttackController::ActionsOnChanged>(_characterModel->Actions().Changed, this);
    _subscriptions.Add<&AttackController::OnVisionChange>(view.EnemyTargetChecker().OnVisionChange, this);

    TagInventoryCell& weaponCell = view.ModelView().GetEquipCell("weapon");
    _subscriptions.Add<&AttackController::OnStackAdded>(weaponCell.StackAdded, this);
    _subscriptions.Add<&AttackController::DetachWeapon>(weaponCell.StackRemoved, this);
    ResetIcon();
    // StackAdded reports later changes only, so a weapon that is already equipped is passed on by
    // hand.
    if (!weaponCell.IsEmpty()) OnStackAdded(weaponCell, *weaponCell.Stack());

    // A game saved in the middle of a press must not start with the button held.
    SetState(*_characterModel, "attack_pressed", false);
    // Sets the light and "has_target" for an enemy that was in view before the subscription.
    OnVisionChange(view.EnemyTargetChecker().CurrentTarget());
}

// Lowering _pressed matters as much as emptying the handle: OnFrame uses the character without a
// null check once the flag is up.
void AttackController::Dispose() {
    _subscriptions.Clear();
    _weaponSubscriptions.Clear();
    _characterModel = nullptr;
    _currentAttackAction = nullptr;
    _pressed = false;
}

void AttackController::OnDisable() {
    if (_currentAttackAction) _currentAttackAction->Cancel();  // first, or the release would loose an arrow
    Release();
}

void AttackController::OnPointerDown(PointerEvent&) {
    if (!_characterModel) return;
    ShowPressed(*Container.RootTransform, true);
    _pressed = true;
    SetState(*_characterModel, "attack_pressed", true);
    _currentTarget = _battleController->PlayerView().EnemyTargetChecker().CurrentTarget();
}

void AttackController::OnPointerUp(PointerEvent&) { Release(); }

// Ends the hold but leaves the queued action alone: a swing plays on, and a follow under way may
// still end in a strike.
void AttackController::Release() {
    ShowPressed(*Container.RootTransform, false);
    _pressed = false;
    if (_characterModel) SetState(*_characterModel, "attack_pressed", false);
}

void AttackController::OnFrame() {
    // Runs down whether or not the button is held, so quick taps cannot beat the cooldown.
    if (_attackCooldown > 0) _attackCooldown -= static_cast<float>(Time().delta);
    if (_pressed && !_currentAttackAction && AcceptsCommands(*_characterModel)) CreateAttackAction();
}

void AttackController::CreateAttackAction() {
    CharacterController& view = _battleController->PlayerView();
    const auto usable = [](IEnemyTargetController* enemy) {
        return enemy && enemy->CheckUse() ? enemy : nullptr;
    };
    // The target of the press is kept for as long as it can be attacked.
    if (!usable(_currentTarget.Get())) _currentTarget = usable(view.EnemyTargetChecker().CurrentTarget());
    CharacterModel* target = _currentTarget.Get() ? _currentTarget.Get()->CharacterModel() : nullptr;

    EntityActions& actions = _characterModel->Actions();
    // An attack at the head that this button does not track is left to finish; Clear would cut it
    // off. The next frame tries again.
    if (dynamic_cast<IWeaponAttackAction*>(&actions.Peek())) return;
    actions.Clear();

    // Out of range the follow starts even during the cooldown, so the time is spent walking. In
    // range, or without a target, nothing is queued until the cooldown is over, and OnFrame comes
    // back here every frame while the button is held.
    if (target && Distance(_characterModel->Position(), target->Position()) >
                      _characterModel->Weapon().GetAttackRange(target->AvatarId())) {
        auto follow = MakeOwned<FollowAction>(*_characterModel, *target, view.GetMaxSpeed(), true);
        follow->Init();
        _subscriptions.Add<&AttackController::FollowActionOnCompleted>(follow->Completed, this);
        _currentAttackAction = follow.get();  // before Add, so that ActionsOnChanged recognises it
        actions.Add(std::move(follow));
    } else if (_attackCooldown <= 0) {
        MakeAttackAction(target);
    }
}

void AttackController::MakeAttackAction(CharacterModel* target) {
    Owned<IWeaponAttackAction> attack =
        MakeAttack(*_characterModel, *_manager->Player(), _battleController->Location(), target);
    const WeaponDescription& weapon = attack->Weapon();
    // The time of the swing at the weapon's speed, less a tenth of a second. With a damage time of
    // 0.4, an ending of 0.5 and a speed of 1.5 it is 0.9 / 1.5 - 0.1 = 0.5 seconds. It counts from
    // the moment the attack is queued.
    _attackCooldown = (weapon.AttackDamageTime() + weapon.AttackEndingTime()) / weapon.SpeedModifier() - 0.1f;
    _subscriptions.Add<&AttackController::AttackActionOnCompleted>(attack->Completed, this);
    _currentAttackAction = attack.get();
    _characterModel->Actions().Add(std::move(attack));
}

void AttackController::FollowActionOnCompleted(EntityAction& action) {
    const auto& follow = static_cast<FollowAction&>(action);
    // Strikes in the same call if the target was reached and the cooldown is over. Otherwise the
    // handle is emptied, and OnFrame decides afresh if the button is still held.
    if (follow.Followed() && _attackCooldown <= 0) {
        MakeAttackAction(follow.Target());
    } else {
        _currentAttackAction = nullptr;
    }
}

// Any foreign action, such as a step with the joystick, ends the hold.
void AttackController::ActionsOnChanged(EntityActions&, EntityAction& head) {
    // An idle head is no foreign action: the queue comes back to it between two swings, and the
    // hold has to outlast that.
    if (_currentAttackAction == &head || head.Type() == "idle") return;
    _currentAttackAction = nullptr;
    _pressed = false;
}

// A friend in view does not light the button, yet "has_target" is set for friends as well.
void AttackController::OnVisionChange(IEnemyTargetController* target) {
    Avalable(target && !target->IsFriend());
    SetState(*_characterModel, "has_target", target != nullptr);
}

void AttackController::Avalable(bool state) {
    // Sets the triggers on a real change only, so moving from one enemy to another does not replay
    // the animation.
    if (std::exchange(_isAvalable, state) != state) SetAnimatorState();
}

void AttackController::SetAnimatorState() {
    // A trigger stays set until a transition uses it. Without the reset, a leftover "Hide" could
    // play right after "Show".
    Container.Animator->ResetTrigger(AnimatorId(_isAvalable ? "Hide" : "Show"));
    Container.Animator->SetTrigger(AnimatorId(_isAvalable ? "Show" : "Hide"));
}

void AttackController::OnStackAdded(IInventoryCell&, IInventoryStack& stack) {
    // The cast is to a reference and throws for any other kind of stack, so the weapon cell must
    // hold stacks with durability.
    auto& weapon = dynamic_cast<DurabilityInventoryStack&>(stack);
    _weaponSubscriptions.Add<&AttackController::OnWeaponDurabilityChanged>(weapon.DurabilityChanged, this);
    const InventoryStackView& view = _manager->References().InventoryStackViews()[weapon.Id()];
    SetIcon(*Container.IconSprite, _manager->LoadManager->GetSprite(view.Sprite()));
    // Draws the fill at once, since the event comes only with the next change. The old value is
    // ignored.
    OnWeaponDurabilityChanged(weapon, 0, weapon.Durability());
}

void AttackController::OnWeaponDurabilityChanged(DurabilityInventoryStack& stack, int, int durability) {
    // A worn-out weapon shows the default icon although it is still in the cell. Otherwise the
    // fill is the share left: 30 of 120 gives 0.25, which an integer division would turn into 0.
    if (durability < 1) return ResetIcon();
    Container.DurabilitySprite->SetFillAmount(static_cast<float>(durability) /
                                              static_cast<float>(stack.MaxDurability()));
}

void AttackController::DetachWeapon() {
    // Without this, the removed weapon would go on changing the fill.
    _weaponSubscriptions.Clear();
    ResetIcon();
}

void AttackController::ResetIcon() {
    SetIcon(*Container.IconSprite, Container.DefaultIconSprite);
    Container.DurabilitySprite->SetFillAmount(0);
}

}  // namespace game
