#pragma once

namespace platform {

class ScriptCommands;

/// The script commands that need no knowledge of the game: waiting, input, assertions and screenshots.
void AddBuiltInCommands(ScriptCommands& commands);

}  // namespace platform
