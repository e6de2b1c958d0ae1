/*
 * Shared arithmetic for moving and turning characters: speed, heading, path queries and the gentle
 * start. The path functions ask the current scene and drop partial results, so callers need only
 * check for an empty path.
 */
#include "actors/actions/movement/Steering.h"

#include "actors/CharacterModel.h"
#include "design/GameContext.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "platform/physics/SceneQueries.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>

namespace game {

float FullSpeed(const CharacterModel& character) {
    const ResourceCollection& stats = character.Stats();
    return static_cast<float>(stats["move_speed"].Amount() * stats["move_speed_modifier"].Amount());
}

Vector3 Facing(const CharacterModel& character) { return FromEuler(character.Rotation()) * Vector3(0, 0, 1); }

void FaceTowards(CharacterModel& character, Vector3 point) {
    character.SetRotation({0, Heading(point - character.Position()), 0});
}

// Expects `goal` at ground level, since only the last corner is flattened and any height would
// count as distance.
std::vector<Vector3> FindCompletePath(Vector3 source, Vector3 goal, float tolerance, bool forPlayer) {
    std::vector<Vector3> corners = GameContext::Current().Scene().FindPath(source, goal, forPlayer);
    if (!corners.empty() && Distance(Flattened(corners.back()), goal) > tolerance) corners.clear();
    return corners;
}

std::vector<Vector3> FindPlayerPath(Vector3 source, Vector3 goal) {
    return FindCompletePath(source, goal, 0.5f, true);
}

Vector3 RandomSideOffset(Vector3 towardsTarget, float distance) {
    // Multiples of 5 from 55 to 295 degrees. As 0 would lie straight beyond the target, this
    // leaves the sides and the near side.
    const int angle = 5 * Random::Shared().Int(11, 60);
    return AngleAxis(static_cast<float>(angle), {0, 1, 0}) * Normalized(Flattened(towardsTarget)) * distance;
}

// The bound caps the ramp: with 2 seconds and a bound of 0.5, full pace comes after 1 second. A
// ramp time of 0 skips the division. The ramp is marked as over here, not in Advance, and stays so
// until Reset.
float SmoothStart::Speed(const CharacterModel& character, float bound) {
    float factor = bound;
    if (!_smoothMovementStarted) {
        const double rampTime = character.Stats()["smooth_start_movement_time"].Amount();
        if (_elapsedTimeFromStart < rampTime) {
            factor = std::min(bound, static_cast<float>(_elapsedTimeFromStart / rampTime));
        } else {
            _smoothMovementStarted = true;
        }
    }
    return factor * FullSpeed(character);
}

}  // namespace game
