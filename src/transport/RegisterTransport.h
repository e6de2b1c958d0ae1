#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the vehicles.
void RegisterTransport(FactoryBuilder& factory);
/// The design-data sections of the vehicles.
void RegisterTransport(References& design);

}  // namespace game
