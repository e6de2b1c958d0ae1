/*
 * Declares the function that registers the component types of character animation.
 */
#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

void RegisterCharacterAnimation(platform::ComponentTypes& types);

}  // namespace game
