#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Routine.h"

#include <functional>
#include <optional>

namespace platform {
class ScriptRunner;
}

namespace game {

/// Asked every frame with the character's position: where to go, or nothing once it has arrived. It throws
/// when the goal is lost.
using WalkGoal = std::function<std::optional<Vector3>(Vector3 position)>;

/// Steers the HUD's joystick along a navmesh path. The script fails when the character dies or does not
/// arrive in time. `goal` is only asked while the scene exists.
Routine Walk(ScriptRunner& runner, WalkGoal goal, double timeout);

}  // namespace game
