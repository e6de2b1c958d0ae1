#pragma once

namespace platform {

class ComponentTypes;

/// The components of this folder and of paths/, under the names that template files use.
void RegisterPhysicsComponents(ComponentTypes& types);

}  // namespace platform
