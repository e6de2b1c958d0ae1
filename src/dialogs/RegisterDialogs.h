/*
 * Declares the two overloads that register dialog components and factory kinds.
 */
#pragma once

namespace platform {
class ComponentTypes;
}

namespace game {

class FactoryBuilder;

void RegisterDialogs(platform::ComponentTypes& types);
void RegisterDialogs(FactoryBuilder& factory);

}  // namespace game
