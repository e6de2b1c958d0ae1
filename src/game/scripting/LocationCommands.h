#pragma once

#include "design/Namespace.h"

namespace platform {
class ScriptCommands;
class ScriptRunner;
}  // namespace platform

namespace game {

class BattleController;

/// Throws outside a location.
BattleController& CurrentLocationScene(const ScriptRunner& runner);

/// The script commands that stage a situation inside a location: `teleport` and `spawn`.
void RegisterLocationCommands(ScriptCommands& commands);

}  // namespace game
