#include "globalmap/model/RegisterGlobalMapModel.h"

#include "design/Factory.h"
#include "design/References.h"

namespace game {

void RegisterGlobalMapModel(FactoryBuilder&) {}

void RegisterGlobalMapModel(References&) {}

}  // namespace game
