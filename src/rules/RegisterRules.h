#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of all rule classes of this folder.
void RegisterRules(FactoryBuilder& factory);
/// The sections of the design data whose classes are in this folder.
void RegisterRules(References& design);

}  // namespace game
