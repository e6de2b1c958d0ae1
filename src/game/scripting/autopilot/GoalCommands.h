#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}  // namespace platform

namespace game {

/// The script commands that pursue a goal through the HUD's controls, wherever the location has put things:
/// `walk`, `use`, `gather`, `fight` and `leave`, and the checks `has` and `used-up`.
void RegisterGoalCommands(ScriptCommands& commands);

}  // namespace game
