#pragma once

namespace platform {

class ComponentTypes;

/// Everything of this folder that a template can name.
void RegisterRenderComponents(ComponentTypes& types);

}  // namespace platform
