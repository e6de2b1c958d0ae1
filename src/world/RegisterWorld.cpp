#include "world/RegisterWorld.h"

#include "design/Factory.h"
#include "design/References.h"

namespace game {

void RegisterWorld(FactoryBuilder&) {}

void RegisterWorld(References&) {}

}  // namespace game
