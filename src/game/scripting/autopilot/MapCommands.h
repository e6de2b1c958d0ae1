#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}  // namespace platform

namespace game {

/// The script command `pan-to`, which drags the global map until a place is in view, and the check `lasts`,
/// which looks at the countdown of a map event.
void RegisterMapCommands(ScriptCommands& commands);

}  // namespace game
