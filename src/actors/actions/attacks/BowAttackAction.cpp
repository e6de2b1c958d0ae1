/*
 * Times the draw of a bow and turns it into at most one arrow per action. `Update` advances the
 * draw clock, and the shot comes either from `OnAttackPressedChanged` on release or from `Update`
 * itself, under "auto" or when the attacker is not the player. Both paths go through `Shoot`,
 * which waits, cancels or launches. `LaunchArrow` then restarts the same clock, which from there
 * on measures the time until the action may complete.
 */
#include "actors/actions/attacks/BowAttackAction.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/ArrowLocationAction.h"
#include "actors/actions/movement/Steering.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "platform/base/Math.h"
#include "rules/states/States.h"

namespace game {

BowAttackAction::BowAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                                 CharacterModel* target, const WeaponAttackActionDescription& description)
    : HeldAttackAction("bow_attack", attacker, player, location, target),
      _description(dynamic_cast<const BowWeaponAttackActionDescription&>(description)) {}

void BowAttackAction::Init() {
    HeldAttackAction::Init();
    _sqrRangeWeapon = AttackRange() * AttackRange();
    Character().States().Activate("heavyload");
}

void BowAttackAction::Dispose() {
    HeldAttackAction::Dispose();
    Character().States().Deactivate("heavyload");
}

void BowAttackAction::Update(double deltaTime) {
    _localElapsedTime += deltaTime;
    LookAtTarget();
    if (CheckActionCancel()) return Cancel();
    if (CanShot() && !std::exchange(_overchargeStarted, true)) OnOverchargeStarted.Raise();
    // With a minimum charge of 1 s and an overcharge time of 2 s, a draw held for 3 s or longer
    // misses. The flag is never cleared again.
    if (_localElapsedTime >= _description.MissFireOverchargeTime() + _description.MinChargeTime()) {
        _missShoot = true;
    }
    if ((State("auto").Activated() || !_isPlayer) && !_shotComplete) Shoot();
    if (_localElapsedTime < AttackEndingSpeed() || !_shotComplete) return;
    CallCompleted();
    if (State("auto").Activated()) Cancel();
}

bool BowAttackAction::CheckActionCancel() const {
    return IsInterrupted() || !(State("attack_pressed").Activated() || State("auto").Activated());
}

bool BowAttackAction::CanShot() const { return _localElapsedTime >= _description.MinChargeTime(); }

void BowAttackAction::OnAttackPressedChanged(IState& state) {
    // Only the release of an unspent draw shoots; any other change of the button cancels, unless
    // the weapon has just broken.
    if (!state.Activated() && !_shotComplete) {
        Shoot();
    } else if (!WeaponBroken()) {
        Cancel();
    }
}

void BowAttackAction::Shoot() {
    // Under "auto" a draw that is too short just waits for a later update; otherwise an early
    // release gives up the attack.
    if (!CanShot()) {
        if (!State("auto").Activated()) Cancel();
        return;
    }
    if (Target() && IsBehindWall(*Target())) return Cancel();
    _missShoot = _missShoot || TargetIsOutOfRange();
    LaunchArrow();
}

void BowAttackAction::LaunchArrow() {
    CharacterModel* target = _missShoot ? nullptr : Target();
    const std::shared_ptr<ArrowLocationAction> arrow = MakeOwned<ArrowLocationAction>();
    arrow->Miss = !target;
    arrow->Speed = _description.ArrowSpeed();
    arrow->IsPlayer = _isPlayer;
    arrow->HitState = HitState();
    if (target) {
        // Runs from 0 at the minimum charge to just below 1, because from 1 on `Update` has
        // already marked a miss. With 1 s minimum, 2 s overcharge time and a top multiplier of 3,
        // a 2 s draw gives 0.5, factor 2, so 10 damage become 20.
        const double overcharge =
            (_localElapsedTime - _description.MinChargeTime()) / _description.MissFireOverchargeTime();
        const float factor =
            Lerp(1, _description.MaxChargeDamageMultiplier(), static_cast<float>(overcharge));
        arrow->Damage = TruncateToInt(static_cast<float>(Weapon().Damage()) * factor);
        arrow->TargetModel = target;
        arrow->CriticalHit = IsCritical(*target);
    } else {
        arrow->TargetPosition =
            Character().Position() + Facing(Character()) * _description.MissShotDistance();
    }
    OnArrowLaunched.Raise(arrow);
    // A miss costs no durability.
    if (target) DecreaseDurability();
    _localElapsedTime = 0;
    _shotComplete = true;
}

}  // namespace game
