#include "game/RegisterScriptCommands.h"

#include "platform/app/Script.h"

namespace game {

void RegisterScriptCommands(platform::ScriptCommands& commands) {
    commands.monkeyBlocklist = {"CloseApp/Confirm"};
}

}  // namespace game
