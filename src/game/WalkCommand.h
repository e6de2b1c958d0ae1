#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}  // namespace platform

namespace game {

/// Adds the script command `walk`, which steers the HUD's joystick along a navmesh path.
void RegisterWalkCommand(ScriptCommands& commands);

}  // namespace game
