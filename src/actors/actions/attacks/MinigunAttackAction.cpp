/*
 * Runs a rotating gun whose rotor and heat are kept on the weapon's stack, while this action
 * supplies the passing of time. `Init` first accounts for the pause since the last use, then each
 * `Update` is in one of three phases: spinning up, too hot, or firing. Heat rises while firing and
 * falls in the other two. `Dispose` marks the stack as idle and stamps the time from which the
 * next `Init` measures the rotor's pause.
 */
#include "actors/actions/attacks/MinigunAttackAction.h"

#include "actors/CharacterModel.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "design/GameContext.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "rules/IState.h"

namespace game {
namespace {

/// A target that steps this far out of range is still fired at.
constexpr float RangeTolerance = 0.5f;

double Now() { return GameContext::Current().TsNow().Now(); }

}  // namespace

MinigunAttackAction::MinigunAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                                         CharacterModel* target,
                                         const WeaponAttackActionDescription& description)
    : HeldAttackAction("minigun_attack", attacker, player, location, target),
      _description(dynamic_cast<const MinigunAttackActionDescription&>(description)) {}

MinigunAttackAction::~MinigunAttackAction() = default;

void MinigunAttackAction::Init() {
    HeldAttackAction::Init();
    const float range = AttackRange() + RangeTolerance;
    _sqrRangeWeapon = range * range;
    _overheatStack = dynamic_cast<OverheatInventoryStack*>(Character().WeaponStack());
    if (!_overheatStack) return;
    _overheatStack->CallRotorRotation();
    TimeMarkShift(*_overheatStack);
}

// Heat and rotor are not updated between attacks, so the pause is charged in one go. After 4 s
// with a cooldown ratio of 0.5, heat drops by 2 and the rotor by 4. Stamping both times afterwards
// keeps the same pause from being charged twice.
void MinigunAttackAction::TimeMarkShift(OverheatInventoryStack& stack) {
    const double now = Now();
    stack.AddHeat(-(now - stack.LastShootingTime()) * _description.OverheatCooldownSpeedRatio(),
                  _description.OverheatTime());
    stack.AddRotation(-(now - stack.LastRotationTime()), _description.RotorStartTime());
    stack.SetRotationTime(now);
    stack.SetShootingTime(now);
    stack.SetAttackActionActive(true);
}

void MinigunAttackAction::Dispose() {
    HeldAttackAction::Dispose();
    // The stack may have left its cell during the attack, and the handle is then empty.
    if (!_overheatStack) return;
    _overheatStack->SetAttackActionActive(false);
    _overheatStack->SetRotationTime(Now());
}

void MinigunAttackAction::Update(double deltaTime) {
    LookAtTarget();
    // Must come before the dereference below, since it also cancels when the stack is gone.
    if (CheckActionCancel()) return Cancel();
    OverheatInventoryStack& stack = *_overheatStack;
    if (!stack.CheckRotationMax(_description.RotorStartTime())) {
        Cooldown(stack, deltaTime);
        stack.AddRotation(deltaTime, _description.RotorStartTime());
    } else if (stack.CurrentOverheatState()) {
        Cooldown(stack, deltaTime);
        if (!std::exchange(_misfire, true)) OnMisfire.Raise();
    } else {
        Shooting(deltaTime);
        // The shot may have worn the weapon out and removed its stack, so `stack` must not be
        // touched any more.
        if (WeaponBroken()) return;
        stack.SetShootingTime(Now());
        // Heat grows with the time spent in this phase, not with the number of shots.
        stack.AddHeat(deltaTime, _description.OverheatTime());
        if (stack.CheckTemperatureMax(_description.OverheatTime())) stack.SetCurrentOverheatState(true);
    }
}

bool MinigunAttackAction::CheckActionCancel() const {
    return !Target() || IsInterrupted() || TargetIsOutOfRange() || !_overheatStack || !_attackPressed ||
           !State("has_target").Activated();
}

void MinigunAttackAction::Cooldown(OverheatInventoryStack& stack, double deltaTime) {
    // The overheat state ends one update after the minimum is reached, as the check precedes the
    // cooling.
    if (stack.CheckTemperatureMin()) return stack.SetCurrentOverheatState(false);
    stack.AddHeat(-_description.OverheatCooldownSpeedRatio() * deltaTime, _description.OverheatTime());
    stack.SetShootingTime(Now());
}

// One period is the damage and ending time together: 0.1 s and 0.05 s give a shot every 0.15 s. An
// update fires at most once, and the time beyond the period is dropped.
void MinigunAttackAction::Shooting(double deltaTime) {
    _localElapsedTime += deltaTime;
    if (_localElapsedTime < AttackDamageSpeed() + AttackEndingSpeed() || !CheckHitAllowed()) return;
    OnShooting.Raise();
    const Blow blow = Strike();
    AwardAttackReward();
    CallHit(blow);
    _localElapsedTime = 0;
}

// Only records the button; the next `Update` cancels through `CheckActionCancel`.
void MinigunAttackAction::OnAttackPressedChanged(IState& state) { _attackPressed = state.Activated(); }

}  // namespace game
