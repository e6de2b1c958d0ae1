/*
 * Calls the registration functions of the model folders in a fixed order, for the factory builder
 * as well as for the design references. Both overloads run the same template, so every folder
 * called there has to accept either registry type.
 */
#include "model/RegisterModel.h"

#include "actors/RegisterActors.h"
#include "ai/RegisterAi.h"
#include "builder/model/RegisterBuilderModel.h"
#include "design/RegisterDesign.h"
#include "globalmap/model/RegisterGlobalMapModel.h"
#include "inventory/RegisterInventory.h"
#include "location/model/RegisterLocationModel.h"
#include "rules/RegisterRules.h"
#include "shop/model/RegisterShopModel.h"
#include "transport/RegisterTransport.h"
#include "world/RegisterWorld.h"

namespace game {
namespace {

template <class Registry>
void RegisterFolders(Registry& registry) {
    RegisterDesign(registry);
    RegisterRules(registry);
    RegisterInventory(registry);
    RegisterTransport(registry);
    RegisterActors(registry);
    RegisterAi(registry);
    RegisterLocationModel(registry);
    RegisterBuilderModel(registry);
    RegisterGlobalMapModel(registry);
    RegisterShopModel(registry);
}

}  // namespace

void RegisterModel(FactoryBuilder& factory) {
    RegisterFolders(factory);
    // The world registers with the factory alone, so this call stays out of the shared template.
    RegisterWorld(factory);
}

void RegisterModel(References& design) { RegisterFolders(design); }

}  // namespace game
