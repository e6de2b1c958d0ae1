#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// The components of the builder's scene.
void RegisterBuilder(platform::ComponentTypes& types);

}  // namespace game
