#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the global map.
void RegisterGlobalMapModel(FactoryBuilder& factory);
/// The design-data sections of the global map.
void RegisterGlobalMapModel(References& design);

}  // namespace game
