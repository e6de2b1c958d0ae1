#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of this folder.
void RegisterDesign(FactoryBuilder& factory);
/// The sections of the design data whose classes are in this folder.
void RegisterDesign(References& design);

}  // namespace game
