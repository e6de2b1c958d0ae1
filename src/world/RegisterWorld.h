#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the player profile and the simulation.
void RegisterWorld(FactoryBuilder& factory);
/// The design-data sections of the player profile and the simulation.
void RegisterWorld(References& design);

}  // namespace game
