#pragma once

namespace game {

class FactoryBuilder;

/// The type keys of all rule classes of this folder.
void RegisterRules(FactoryBuilder& factory);

}  // namespace game
