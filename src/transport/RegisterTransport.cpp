/*
 * Connects the vehicle code to the factory and to the design data, and supplies a trial that
 * builds a vehicle from its description.
 */
#include "transport/RegisterTransport.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/stacks/InventoryStack.h"
#include "transport/FuelBehaviour.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModel.h"
#include "transport/TransportViews.h"

namespace game {
namespace {

/// Builds the vehicle and its fuel behaviours, whose nodes the description only stores.
void TryVehicle(const std::string& id, const NodePtr&) {
    const TransportDescription& description = References::Instance().Transport()[id];
    // A temporary vehicle with an empty saved state; it is gone after this statement, and the
    // result of CheckRide is not used.
    TransportModel(id, description, JsonNode::Make()).CheckRide();
    for (const JsonEntry& entry : description.FuelBehaviors()) {
        // The entry's key is the item id. The behaviour keeps a reference to the stack, and both
        // temporaries last until the end of the statement, with the behaviour destroyed first.
        BuildFuelBehaviour(entry.Value().AsNode(), *InventoryStack::Build(std::string(entry.Key())));
    }
}

}  // namespace

void RegisterTransport(FactoryBuilder& factory) {
    // This is the value that BuildFuelBehaviour reads from "type"; a new kind of behaviour needs
    // its own line here.
    factory.AddVariant<IFuelBehaviour, AddFuelBehaviour>("add_fuel");
}

void RegisterTransport(References& design) {
    design.Transport.BuildWith(CreateDescriptions);
    design.TransportViews.BuildWith(CreateView);

    design.TryWith("transport", TryVehicle);
}

}  // namespace game
