#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}

namespace game {

/// The script commands that stage a situation inside a location: `teleport` and `spawn`.
void RegisterLocationCommands(ScriptCommands& commands);

}  // namespace game
