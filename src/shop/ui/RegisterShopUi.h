/*
 * Declares the registration of the shop's components and of its factory variants.
 */
#pragma once

#include "design/Namespace.h"

namespace platform {
class ComponentTypes;
}

namespace game {

class FactoryBuilder;

void RegisterShopUi(ComponentTypes& types);
void RegisterShopUi(FactoryBuilder& factory);

}  // namespace game
