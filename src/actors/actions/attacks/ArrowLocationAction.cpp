/*
 * Flies an arrow towards its target point and settles what happens on arrival. `Prepare` must come
 * before `Init`, which subscribes to the scene and the target; their events then keep the target
 * point current. Each update tests for a hit and then moves the arrow. A hit on a present target
 * leaves it stuck but not completed, until the target falls or leaves and `Freeze` completes it.
 */
#include "actors/actions/attacks/ArrowLocationAction.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/GameContext.h"
#include "platform/base/math/Heading.h"
#include "rules/IAmount.h"
#include "rules/states/States.h"

namespace game {

ArrowLocationAction::ArrowLocationAction() = default;
ArrowLocationAction::~ArrowLocationAction() = default;

void ArrowLocationAction::Prepare(CharacterModel& shooter, const WeaponDescription& weapon,
                                  IArrowScene& scene) {
    _shooter = &shooter;
    _weaponDescription = &weapon;
    _scene = &scene;
}

void ArrowLocationAction::Init() {
    _fixed = false;
    // A miss follows nobody, so `TargetPosition` stays as the shooter's side set it.
    if (Miss) return;
    _scene->TargetRagdolled.Add<&ArrowLocationAction::Freeze>(this);
    TargetModel->OnChangePosition.Add<&ArrowLocationAction::OnTargetMoved>(this);
    TargetModel->OnChangeRotation.Add<&ArrowLocationAction::OnTargetTurned>(this);
    _scene->TargetLeftLocation.Add<&ArrowLocationAction::OnTargetLeft>(this);
    UpdateTargetPosition();
}

void ArrowLocationAction::Dispose() {
    if (_scene) {
        _scene->TargetRagdolled.Remove<&ArrowLocationAction::Freeze>(this);
        _scene->TargetLeftLocation.Remove<&ArrowLocationAction::OnTargetLeft>(this);
    }
    if (TargetModel) {
        TargetModel->OnChangePosition.Remove<&ArrowLocationAction::OnTargetMoved>(this);
        TargetModel->OnChangeRotation.Remove<&ArrowLocationAction::OnTargetTurned>(this);
    }
}

void ArrowLocationAction::UpdateTargetPosition() {
    if (!_fixed && _scene) TargetPosition = _scene->TargetPoint();
}

void ArrowLocationAction::Update(double deltaTime) {
    if (_fixed) return;
    if (!_scene) return Freeze();
    // Tested before the move, so arrival is noticed on the update after it. The update that hits
    // still moves the arrow once more; later ones return at the top.
    TestHit();
    Position = MoveTowards(Position, TargetPosition, Speed * static_cast<float>(deltaTime));
    OnArrowPositionChanged.Raise(Position);
}

void ArrowLocationAction::TestHit() {
    // A miss or a kill completes the arrow halfway through, which drops its view. That is still needed to
    // play the hit and to release the arrow's object.
    IArrowScene& scene = *_scene;
    // Squared distance, with 1 as the square of one unit; exactly one unit away already counts as
    // arrival.
    if (SqrDistance(scene.CollisionPoint(), TargetPosition) > 1) return;
    if (Miss || !TargetModel) {
        Freeze();
    } else {
        _fixed = true;
        OnArrowFixed.Raise();
        // Without a shooter, or on a target already dead, the arrow sticks but deals no damage and
        // plays no hit.
        if (_shooter && HasHealth(*TargetModel)) {
            DamageTarget(*TargetModel, *_shooter);
            scene.PlayHit();
        }
    }
    scene.ReleaseArrow();
    // Arrival ends the shooter's stealth, on a miss too.
    if (_shooter && _shooter->States().Values().Contains("player_stealth")) {
        _shooter->States().Deactivate("player_stealth");
    }
}

void ArrowLocationAction::DamageTarget(CharacterModel& target, CharacterModel& shooter) {
    float damage = static_cast<float>(Damage) * ArmorFactor(target);
    if (CriticalHit) damage *= static_cast<float>(_weaponDescription->CriticalModifier().Generate(&shooter));
    // Truncated only after both factors: damage 10 with armour factor 0.75 and a critical of 1.5
    // gives 11.25, so 11. Cutting 7.5 to 7 first would give 10.
    DealDamage(target, TruncateToInt(damage), shooter, shooter.Position(), *_weaponDescription, HitState);
    SettleDeath(target, IsPlayer ? GameContext::Current().Player() : nullptr);
}

void ArrowLocationAction::OnTargetLeft() {
    // Must precede `Freeze`, which completes the arrow and may thereby drop the scene.
    _scene->ClearPosition();
    Freeze();
}

void ArrowLocationAction::Freeze() {
    // Falling and leaving can both be reported for one target; the exchange lets the arrow
    // complete only once.
    if (std::exchange(_frozen, true)) return;
    _fixed = true;
    Complete();
    OnArrowFreezed.Raise();
}

}  // namespace game
