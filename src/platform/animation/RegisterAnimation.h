#pragma once

namespace platform {

class ComponentTypes;

/// Registers the animation components that templates can name.
void RegisterAnimationComponents(ComponentTypes& types);

}  // namespace platform
