#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the base.
void RegisterBuilderModel(FactoryBuilder& factory);
/// The design-data sections of the base.
void RegisterBuilderModel(References& design);

}  // namespace game
