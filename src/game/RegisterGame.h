#pragma once

namespace game {

class FactoryBuilder;
class References;

// The one place that names all folders. Each folder has the same two lists in its own Register function.

/// Every type key that the design data may use.
void RegisterGame(FactoryBuilder& factory);
/// How every section of the design data is built.
void RegisterGame(References& design);

}  // namespace game
