#pragma once

#include "design/Namespace.h"

#include <string>

namespace platform {
class ScriptCommands;
class ScriptRunner;
}  // namespace platform

namespace game {

class BattleController;

/// Throws outside a location.
BattleController& CurrentLocationScene(const ScriptRunner& runner);

/// Loads a map location from the current one. Skips the trip, and with it the place's requirements.
void Visit(const std::string& place);

/// The script commands that stage a situation inside a location: `teleport` and `spawn`.
void RegisterLocationCommands(ScriptCommands& commands);

}  // namespace game
