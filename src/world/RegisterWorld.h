#pragma once

namespace game {

class FactoryBuilder;

/// The type keys of the rules that know the whole profile.
void RegisterWorld(FactoryBuilder& factory);

}  // namespace game
