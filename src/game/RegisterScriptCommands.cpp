/*
 * Collects the game's script commands from their separate groups into the one table that a script
 * is parsed with.
 */
#include "game/RegisterScriptCommands.h"

#include "game/BuilderCommands.h"
#include "game/GrantCommands.h"
#include "game/LocationCommands.h"
#include "game/SaveCommands.h"
#include "game/autopilot/GoalCommands.h"
#include "platform/app/Script.h"

namespace game {

void RegisterScriptCommands(platform::ScriptCommands& commands) {
    RegisterGrantCommands(commands);
    RegisterLocationCommands(commands);
    RegisterBuilderCommands(commands);
    RegisterSaveCommands(commands);
    RegisterGoalCommands(commands);
    // An assignment, so it replaces any entries set before.
    commands.monkeyBlocklist = {"CloseApp/Confirm"};
}

}  // namespace game
