#include "game/RegisterScriptCommands.h"

#include "game/SaveCommands.h"
#include "platform/app/Script.h"

namespace game {

void RegisterScriptCommands(platform::ScriptCommands& commands) {
    RegisterSaveCommands(commands);
    commands.monkeyBlocklist = {"CloseApp/Confirm"};
}

}  // namespace game
