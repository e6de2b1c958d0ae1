#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// Lighting, shadows, reflection, wind and screen effects, under the names that templates use.
void RegisterRendering(platform::ComponentTypes& types);

}  // namespace game
