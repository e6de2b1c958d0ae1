#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of this folder.
void RegisterInventory(FactoryBuilder& factory);
/// The sections of the design data whose classes are in this folder.
void RegisterInventory(References& design);

}  // namespace game
