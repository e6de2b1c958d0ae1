#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the whole model layer.
void RegisterModel(FactoryBuilder& factory);
/// The design-data sections of the whole model layer.
void RegisterModel(References& design);

}  // namespace game
