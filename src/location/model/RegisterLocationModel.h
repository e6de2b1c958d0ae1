#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of locations.
void RegisterLocationModel(FactoryBuilder& factory);
/// The design-data sections of locations.
void RegisterLocationModel(References& design);

}  // namespace game
