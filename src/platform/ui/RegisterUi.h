#pragma once

namespace platform {

class ComponentTypes;

/// Registers the UI components for templates.
void RegisterUiComponents(ComponentTypes& types);

}  // namespace platform
