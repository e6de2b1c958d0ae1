#pragma once

namespace platform {

class ComponentTypes;

/// Registers the navigation components that templates can name.
void RegisterNavigationComponents(ComponentTypes& types);

}  // namespace platform
