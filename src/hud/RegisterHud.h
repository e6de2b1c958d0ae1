#pragma once

#include "design/Namespace.h"

namespace platform {
class ComponentTypes;
}  // namespace platform

namespace game {

void RegisterHud(ComponentTypes& types);

}  // namespace game
