#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

class FactoryBuilder;
class References;

// The one place that names all folders. Each folder has such lists in its own Register function.

/// Every component and every layer that a template or a scene may use.
void RegisterGame(platform::ComponentTypes& types);
/// Every type key that the design data may use.
void RegisterGame(FactoryBuilder& factory);
/// How every section of the design data is built.
void RegisterGame(References& design);

}  // namespace game
