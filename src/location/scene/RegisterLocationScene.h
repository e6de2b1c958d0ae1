#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// The components of the location generator, its objects and the minimap.
void RegisterLocationScene(platform::ComponentTypes& types);

}  // namespace game
