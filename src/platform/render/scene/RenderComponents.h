#pragma once

namespace platform {

class ComponentTypes;

/// Registers the rendering components that templates can name.
void RegisterRenderComponents(ComponentTypes& types);

}  // namespace platform
