/*
 * Connects the global map's classes to the design-data loader through two overloads. One registers
 * the event kinds by type key and then the map's rules, and the other gives three design sections
 * the function that builds their entries.
 */
#include "globalmap/model/RegisterGlobalMapModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "inventory/stacks/InventoryStack.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterGlobalMapRules(FactoryBuilder& factory);

void RegisterGlobalMapModel(FactoryBuilder& factory) {
    // The string is the key under which this kind is registered, so renaming it breaks data that
    // uses it.
    factory.AddVariant<IGlobalMapEventDescription, RegularGlobalMapEventDescription>("regular");
    factory.AddVariant<IGlobalMapEventDescription, RandomGlobalMapEventDescription>("random");

    RegisterGlobalMapRules(factory);
}

void RegisterGlobalMapModel(References& design) {
    design.GlobalMaps.BuildWith(CreateDescriptions);
    design.GlobalMapsView.BuildWith(CreateDescriptions);
    design.HomeAssaultDescriptions.BuildWith(CreateDescriptions);
}

}  // namespace game
