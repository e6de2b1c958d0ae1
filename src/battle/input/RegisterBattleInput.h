/*
 * Declares the registration of the battle input components with a ComponentTypes.
 */
#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

void RegisterBattleInput(platform::ComponentTypes& types);

}  // namespace game
