#pragma once

namespace platform {

class ComponentTypes;

/// Registers the physics components that templates can name.
void RegisterPhysicsComponents(ComponentTypes& types);

}  // namespace platform
