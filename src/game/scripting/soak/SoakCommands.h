#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}

namespace game {

/// The script commands `soak` and `escape`.
void RegisterSoakCommands(ScriptCommands& commands);

}  // namespace game
