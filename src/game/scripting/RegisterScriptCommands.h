#pragma once

namespace platform {
class ScriptCommands;
}

namespace game {

/// The script commands that know the game. List each one in docs/scripts.md.
void RegisterScriptCommands(platform::ScriptCommands& commands);

}  // namespace game
