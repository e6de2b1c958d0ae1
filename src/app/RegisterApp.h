#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

class FactoryBuilder;
class References;

/// The root, its managers, dialogs and loading screens, under the names that templates use.
void RegisterApp(platform::ComponentTypes& types);
void RegisterApp(FactoryBuilder& factory);
void RegisterApp(References& design);

}  // namespace game
