#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// The components of the builder: its scene and its UI.
void RegisterBuilder(platform::ComponentTypes& types);

}  // namespace game
