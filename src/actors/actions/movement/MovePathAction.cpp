/*
 * Walks a character through a list of waypoints on the ground plane, one step per update, and
 * completes after the last. An empty list completes on the first update that is not paused.
 */
#include "actors/actions/movement/MovePathAction.h"

#include "actors/CharacterModel.h"
#include "platform/base/math/Heading.h"

namespace game {

void MovePathAction::Update(double deltaTime) {
    if (_isPause) return;
    if (_nextWaypointIndex >= _waypoints.size()) return CallCompleted();

    CharacterModel& character = Character();
    const float speed = _smoothStart.Speed(character, _externalSpeedModifier);
    const Vector3 waypoint = Flattened(_waypoints[_nextWaypointIndex]);
    const Vector3 position =
        MoveTowards(Flattened(character.Position()), waypoint, static_cast<float>(deltaTime) * speed);
    Vector3 rotation = character.Rotation();
    // Turns towards the following waypoint; at the last one the rotation stays as it is.
    if (position == waypoint && ++_nextWaypointIndex < _waypoints.size()) {
        rotation = {0, Heading(_waypoints[_nextWaypointIndex] - position), 0};
    }

    character.ChangeSpeed(speed);
    character.SetPosition(position, true);
    character.SetRotation(rotation);
    // Advancing after the move means that a ramp begins with one update at speed 0.
    _smoothStart.Advance(deltaTime);
    if (_nextWaypointIndex == _waypoints.size()) CallCompleted();
}

}  // namespace game
