#pragma once

namespace game {

class FactoryBuilder;
class References;

/// The type keys of the shop.
void RegisterShopModel(FactoryBuilder& factory);
/// The design-data sections of the shop.
void RegisterShopModel(References& design);

}  // namespace game
