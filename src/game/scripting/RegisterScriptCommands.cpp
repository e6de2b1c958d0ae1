/*
 * Collects the registration functions of the game's script commands behind one call, so that a
 * caller needs to know a single header. It also sets the monkey's blocklist.
 */
#include "game/scripting/RegisterScriptCommands.h"

#include "game/scripting/BuilderCommands.h"
#include "game/scripting/DialogCommands.h"
#include "game/scripting/GrantCommands.h"
#include "game/scripting/LocationCommands.h"
#include "game/scripting/SaveCommands.h"
#include "game/scripting/autopilot/GoalCommands.h"
#include "game/scripting/autopilot/MapCommands.h"
#include "game/scripting/soak/SoakCommands.h"
#include "platform/app/Script.h"

namespace game {

void RegisterScriptCommands(platform::ScriptCommands& commands) {
    RegisterGrantCommands(commands);
    RegisterLocationCommands(commands);
    RegisterBuilderCommands(commands);
    RegisterDialogCommands(commands);
    RegisterSaveCommands(commands);
    RegisterGoalCommands(commands);
    RegisterMapCommands(commands);
    RegisterSoakCommands(commands);
    // Assigned rather than appended, so it replaces whatever entries the list held before.
    commands.monkeyBlocklist = {"CloseApp/Confirm", "ConnectionNotFound/Confirm"};
}

}  // namespace game
