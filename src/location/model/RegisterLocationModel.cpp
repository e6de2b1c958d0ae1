#include "location/model/RegisterLocationModel.h"

#include "design/Factory.h"
#include "design/References.h"

namespace game {

void RegisterLocationModel(FactoryBuilder&) {}

void RegisterLocationModel(References&) {}

}  // namespace game
