#pragma once

namespace platform {

class ComponentTypes;

/// The animation components that template files can name.
void RegisterAnimationComponents(ComponentTypes& types);

}  // namespace platform
