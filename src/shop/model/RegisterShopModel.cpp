#include "shop/model/RegisterShopModel.h"

#include "design/Factory.h"
#include "design/References.h"

namespace game {

void RegisterShopModel(FactoryBuilder&) {}

void RegisterShopModel(References&) {}

}  // namespace game
