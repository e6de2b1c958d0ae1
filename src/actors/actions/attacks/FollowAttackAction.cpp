/*
 * Moves an attacker along a planned path towards its target and runs the timer of a single blow
 * alongside. Each `Update` picks a goal, replans if needed, then either takes a step with
 * `Advance` or stands still with `Halt`. The first of these to report being in range starts the
 * blow, and from then on `UpdateBlow` counts regardless of distance. The action completes after
 * the blow, or earlier when the target is gone or no path is found.
 */
#include "actors/actions/attacks/FollowAttackAction.h"

#include "actors/CharacterModel.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "platform/base/math/Heading.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>
#include <cmath>

namespace game {

FollowAttackAction::FollowAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                                       CharacterModel* target,
                                       const WeaponAttackActionDescription& description)
    : WeaponAttackAction("follow_attack", attacker, player, location, target),
      _description(dynamic_cast<const FollowWeaponAttackActionDescription&>(description)) {}

void FollowAttackAction::Init() {
    WeaponAttackAction::Init();
    _smoothMovementStartTime = Character().Stats()["smooth_start_movement_time"].Amount();
    if (_isPlayer || !Target()) return;
    const Vector3 towardsTarget = Target()->Position() - Character().Position();
    // Only attackers other than the player that start beyond the follow distance aim beside the
    // target; the offset is drawn once and kept for the whole chase.
    if (Length(towardsTarget) > _description.FollowDistance()) {
        _directionOffset = RandomSideOffset(towardsTarget, _description.FollowDistance());
    }
}

void FollowAttackAction::Update(double deltaTime) {
    const CharacterModel* target = Target();
    if (!target) return CallCompleted();
    const Vector3 from = Flattened(Character().Position());
    const float distance = Distance(Character().Position(), target->Position());
    // Within the follow distance the goal is the attacker's own place, so a new plan brings it to
    // a stop.
    const Vector3 goal =
        distance <= _description.FollowDistance() ? from : Flattened(target->Position()) + _directionOffset;

    _elapsedTime += deltaTime;
    const bool pathIsStale = _elapsedTime >= PathFindingRate && !_path.empty();
    // Out of range the path is planned anew on every update. Within range an existing path is
    // renewed only once it is stale, and an empty one is left alone, which leads to `Halt`.
    if ((pathIsStale || distance > AttackRange()) && !Plan(from, goal)) return CallCompleted();

    const bool inRange =
        _nextWaypointIndex < _path.size() ? Advance(*target, goal, deltaTime) : Halt(*target);
    if (inRange && !_isStartAttack) {
        _isStartAttack = true;
        OnStartAttack.Raise();
    }
    if (_isStartAttack) UpdateBlow(deltaTime);
}

bool FollowAttackAction::Plan(Vector3 from, Vector3 goal) {
    _path = FindCompletePath(from, goal);
    // Waypoint 0 is the start, so walking begins at 1. A path of one point is therefore only valid
    // when the attacker already stands on its goal.
    _nextWaypointIndex = 1;
    if (_path.empty() || (_path.size() == 1 && goal != from)) return false;
    // Keeps the remainder instead of zero: at a rate of 0.3 s, 0.35 s leaves 0.05 s.
    _elapsedTime = std::fmod(_elapsedTime, PathFindingRate);
    return true;
}

bool FollowAttackAction::Advance(const CharacterModel& target, Vector3 goal, double deltaTime) {
    CharacterModel& attacker = Character();
    const Vector3 from = Flattened(attacker.Position());
    const Vector3 waypoint = Flattened(_path[_nextWaypointIndex]);
    // The distance covered while the speed ramps evenly from full to zero: 0.4 s at 5 units per
    // second takes 1 unit. Closer to the goal than this, the ramp runs down.
    const double brakingDistance = _smoothMovementStartTime * FullSpeed(attacker) * 0.5;
    const float speed = GetSpeed(Distance(from, goal) > brakingDistance, deltaTime);
    const Vector3 position = MoveTowards(from, waypoint, static_cast<float>(deltaTime) * speed);
    // A step of zero length has no heading, so the old rotation stays.
    const Vector3 rotation = position == from ? attacker.Rotation() : Vector3(0, Heading(position - from), 0);
    // Reaching the last waypoint also counts as in range. The index moves on only when the
    // distance test has failed, because `||` stops at the first true operand.
    const bool inRange = Distance(position, target.Position()) <= AttackRange() ||
                         (position == waypoint && ++_nextWaypointIndex == _path.size());
    attacker.ChangeSpeed(speed);
    attacker.SetPosition(position, true);
    attacker.SetRotation(rotation);
    return inRange;
}

bool FollowAttackAction::Halt(const CharacterModel& target) {
    // The empty path keeps `Update` from seeing it as stale, and the zeroed ramp makes the next
    // chase start from rest.
    _path.clear();
    _speedNormilaze = 0;
    Character().ChangeSpeed(0);
    if (target.Position() != Character().Position()) FaceTowards(Character(), target.Position());
    return true;
}

float FollowAttackAction::GetSpeed(bool isUp, double deltaTime) {
    // Without a ramp time the division below would be by zero; full speed applies at once.
    if (_smoothMovementStartTime == 0) {
        _speedNormilaze = 1;
    } else {
        const double change = deltaTime / _smoothMovementStartTime;
        _speedNormilaze = std::clamp(_speedNormilaze + (isUp ? change : -change), 0.0, 1.0);
    }
    return static_cast<float>(FullSpeed(Character()) * _speedNormilaze);
}

void FollowAttackAction::UpdateBlow(double deltaTime) {
    _elapsedAttackTime += deltaTime;
    if (_elapsedAttackTime >= AttackDamageSpeed() && !_damaged) {
        CallHit(Strike());
        _damaged = true;
        // The excess counts towards the ending: a hit due at 0.4 s but reached at 0.45 s starts
        // the ending phase at 0.05 s.
        _elapsedAttackTime -= AttackDamageSpeed();
    }
    if (_damaged && _elapsedAttackTime >= AttackEndingSpeed()) CallCompleted();
}

}  // namespace game
