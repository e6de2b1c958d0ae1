#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <vector>

namespace game {

class CharacterModel;

// What the actions that move or turn a character share.

/// Seconds between two pathfinding queries of a follower.
inline constexpr double PathFindingRate = 0.1;

/// "move_speed" times "move_speed_modifier", in units per second.
float FullSpeed(const CharacterModel& character);
/// The unit vector that the character faces along.
Vector3 Facing(const CharacterModel& character);
void FaceTowards(CharacterModel& character, Vector3 point);

/// The navmesh path to `goal`. Empty when there is none, or only a partial one that ends more than
/// `tolerance` short.
std::vector<Vector3> FindCompletePath(Vector3 source, Vector3 goal, float tolerance = 0.5f,
                                      bool forPlayer = false);
/// The same for the player's character, which opens its own doors and goes round traps where it can.
std::vector<Vector3> FindPlayerPath(Vector3 source, Vector3 goal);

/// A random offset from a target, 55 to 295 degrees off the line of approach. Followers that aim at such
/// points surround their target instead of queueing up behind each other.
Vector3 RandomSideOffset(Vector3 towardsTarget, float distance);

/// Ramps the speed up linearly over the character's "smooth_start_movement_time".
class SmoothStart {
 public:
    void Reset() { *this = {}; }
    void Advance(double deltaTime) { _elapsedTimeFromStart += deltaTime; }
    /// Units per second; `bound` is the speed factor at the end of the ramp.
    float Speed(const CharacterModel& character, float bound);
    bool IsOver() const { return _smoothMovementStarted; }
    double Elapsed() const { return _elapsedTimeFromStart; }

 private:
    bool _smoothMovementStarted = false;  // the ramp is over
    double _elapsedTimeFromStart = 0;
};

}  // namespace game
