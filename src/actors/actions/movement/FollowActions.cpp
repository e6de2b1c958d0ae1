/*
 * Moves a character towards another one, step by step. Init picks a point beside the target, and
 * Update plans a path there at intervals, walks it and completes on arrival or failure. Subclasses
 * change the course through FindPath and the end through IsCloseEnough.
 */
#include "actors/actions/movement/FollowActions.h"

#include "actors/CharacterModel.h"
#include "actors/weapons/WeaponDescription.h"
#include "platform/base/math/Heading.h"

#include <cmath>

namespace game {

FollowAbstractAction::FollowAbstractAction(CharacterModel& character, CharacterModel& target,
                                           float speedModifier, bool isPlayer, std::string_view type)
    : EntityAction(type, character), _target(&target), _speedModifier(speedModifier), _isPlayer(isPlayer) {}

CharacterModel* FollowAbstractAction::Target() const { return _target.Get(); }

// Needs a living target. The offset is 0.9 of the weapon range, so a follower that reaches its
// point can strike from there. The player's character keeps a zero offset.
void FollowAbstractAction::Init() {
    if (_isPlayer) return;
    CharacterModel& character = Character();
    const Vector3 towardsTarget = _target->Position() - character.Position();
    const float range = character.Weapon().GetAttackRange(_target->AvatarId());
    _directionOffset =
        Length(towardsTarget) > range ? RandomSideOffset(towardsTarget, 0.9f * range) : Vector3(0);
    _smoothStart.Reset();
    character.StartFollow();
}

void FollowAbstractAction::Update(double deltaTime) {
    const CharacterModel* target = Target();
    if (!target) return CallCompleted();
    CharacterModel& character = Character();
    const Vector3 from = Flattened(character.Position());

    _elapsedTime += deltaTime;
    _smoothStart.Advance(deltaTime);
    if (_elapsedTime >= PathFindingRate) {
        _path = FindPath(from, Flattened(target->Position()) + _directionOffset);
        // Corner 0 is the starting point itself.
        _nextWaypointIndex = 1;
        if (_path.size() < 2) return CallCompleted();
        // Keeps the remainder: 0.12 seconds leave 0.02. A long frame still plans just once.
        _elapsedTime = std::fmod(_elapsedTime, PathFindingRate);
    }

    const float speed = _smoothStart.Speed(character, _speedModifier);
    const Vector3 waypoint = Flattened(_path.at(_nextWaypointIndex));
    const Vector3 position = MoveTowards(from, waypoint, static_cast<float>(deltaTime) * speed);
    // A step of zero length has no heading, so the old rotation stays.
    const Vector3 rotation =
        position == from ? character.Rotation() : Vector3(0, Heading(position - from), 0);
    // The index advances only when a waypoint is reached out of range; passing the last one counts
    // as arriving.
    const bool arrived =
        IsCloseEnough(position, *target) || (position == waypoint && ++_nextWaypointIndex == _path.size());

    character.ChangeSpeed(speed);
    character.SetPosition(position, true);
    character.SetRotation(rotation);
    if (!arrived) return;
    // Set before completing, so that whoever is told of the end can already read it.
    _followed = true;
    CallCompleted();
}

std::vector<Vector3> FollowAbstractAction::FindPath(Vector3 source, Vector3 goal) const {
    return _isPlayer ? FindPlayerPath(source, goal) : FindCompletePath(source, goal);
}

bool FollowAbstractAction::IsCloseEnough(Vector3 position, const CharacterModel& target) const {
    return Distance(position, target.Position()) <= Character().Weapon().GetAttackRange(target.AvatarId());
}

// A pause also holds the replanning timer and the speed ramp.
void StraightFollowAction::Update(double deltaTime) {
    if (!_isPause) FollowAbstractAction::Update(deltaTime);
}

}  // namespace game
