#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// Dialogs, controls and animations, under the names that template files use.
void RegisterUi(platform::ComponentTypes& types);

}  // namespace game
