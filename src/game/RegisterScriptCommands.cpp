#include "game/RegisterScriptCommands.h"

#include "game/LocationCommands.h"
#include "game/SaveCommands.h"
#include "game/WalkCommand.h"
#include "platform/app/Script.h"

namespace game {

void RegisterScriptCommands(platform::ScriptCommands& commands) {
    RegisterLocationCommands(commands);
    RegisterSaveCommands(commands);
    RegisterWalkCommand(commands);
    commands.monkeyBlocklist = {"CloseApp/Confirm"};
}

}  // namespace game
