#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
}  // namespace platform

namespace game {

/// The script commands `show-dialog` and `hide-dialog`, for screenshots of notices that are hard to provoke.
void RegisterDialogCommands(ScriptCommands& commands);

}  // namespace game
