#pragma once

namespace platform {

class ComponentTypes;

/// The interface components that template files can name.
void RegisterUiComponents(ComponentTypes& types);

}  // namespace platform
