/*
 * Declares two overloads that enter the battle classes into their registries.
 */
#pragma once

#include "design/Namespace.h"

namespace platform {
class ComponentTypes;
}

namespace game {

class FactoryBuilder;

void RegisterBattle(ComponentTypes& types);
void RegisterBattle(FactoryBuilder& factory);

}  // namespace game
