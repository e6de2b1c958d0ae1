#pragma once

#include "design/Namespace.h"
#include "platform/scene/Routine.h"

#include <string>
#include <vector>

namespace platform {
class ScriptRunner;
class World;
}  // namespace platform

namespace game {

/// The dialogs and modes that are open over the HUD or the map, bottom to top, by their objects' names.
std::vector<std::string> OpenScreens();

/// Those that the current scene could open.
std::vector<std::string> ExistingScreens(World& world);

/// Gets back to the plain HUD or map with a player's means: the back key, the buttons that close something,
/// and waiting. Fails the script, naming the screen, when that does not succeed.
Routine Escape(ScriptRunner& runner);

}  // namespace game
