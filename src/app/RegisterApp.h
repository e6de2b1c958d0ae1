#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

class References;

/// The root and its managers, under the names that scene files use.
void RegisterApp(platform::ComponentTypes& types);
/// The sections of the design data whose classes stand in this folder.
void RegisterApp(References& design);

}  // namespace game
