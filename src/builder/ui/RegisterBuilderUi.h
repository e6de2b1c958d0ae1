#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// The components of the builder's UI.
void RegisterBuilderUi(platform::ComponentTypes& types);

}  // namespace game
