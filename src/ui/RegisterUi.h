#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

/// Controls and tweens, under the names that template files use.
void RegisterUi(platform::ComponentTypes& types);

}  // namespace game
