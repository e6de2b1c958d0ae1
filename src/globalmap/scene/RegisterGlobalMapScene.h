/*
 * Declares the registration call with the registry forward-declared, avoiding further includes.
 */
#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

void RegisterGlobalMapScene(platform::ComponentTypes& types);

}  // namespace game
