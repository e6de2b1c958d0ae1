#include "globalmap/model/RegisterGlobalMapModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "globalmap/model/transport/FuelBehaviour.h"
#include "globalmap/model/transport/TransportDescription.h"
#include "globalmap/model/transport/TransportModel.h"
#include "globalmap/model/transport/TransportViews.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/kinds/GlobalMapRules.h"

namespace game {
namespace {

/// Builds the vehicle and its fuel behaviours, whose nodes the description only stores.
void TryVehicle(const std::string& id, const NodePtr&) {
    const TransportDescription& description = References::Instance().Transport()[id];
    TransportModel(id, description, JsonNode::Make()).CheckRide();
    for (const JsonEntry& entry : description.FuelBehaviors()) {
        BuildFuelBehaviour(entry.Value().AsNode(), *InventoryStack::Build(std::string(entry.Key())));
    }
}

}  // namespace

void RegisterGlobalMapModel(FactoryBuilder& factory) {
    factory.AddVariant<IGlobalMapEventDescription, RegularGlobalMapEventDescription>("regular");
    factory.AddVariant<IGlobalMapEventDescription, RandomGlobalMapEventDescription>("random");
    factory.AddVariant<IFuelBehaviour, AddFuelBehaviour>("add_fuel");

    factory.AddVariant<IAmount, EventTimeAmount>("event_time");
    factory.AddVariant<IAmount, WalkToLocationTimeAmount>("walk_to_location_time");
    factory.AddVariant<IAmount, RunToLocationTimeAmount>("run_to_location_time");
    factory.AddVariant<IAmount, RideToLocationTimeAmount>("ride_to_location_time");
    factory.AddVariant<IRequirement, GlobalMapEventRequirement>("global_map_event");
    factory.AddVariant<IRequirement, HomeAssaultAssaultRequirement>("home_assault_assault");
    factory.AddVariant<IRequirementObserver, GlobalMapEventRequirementObserver>("global_map_event");
    factory.AddVariant<IReward, GlobalMapEventReward>("global_map_event");
    factory.AddVariant<IReward, HomeAssaultSpawnReward>("home_assault_spawn");
    factory.AddVariant<IReward, HomeAssaultDeactiveReward>("home_assault_deactive");
    factory.AddVariant<IReward, HomeAssaultAnalyticsResultReward>("home_assault_analytics_result");
    factory.AddVariant<IText, HomeAssaultBotNameText>("home_assault_bot_name");
}

void RegisterGlobalMapModel(References& design) {
    design.GlobalMaps.BuildWith(CreateDescriptions);
    design.GlobalMapsView.BuildWith(CreateDescriptions);
    design.HomeAssaultDescriptions.BuildWith(CreateDescriptions);
    design.Transport.BuildWith(CreateDescriptions);
    design.TransportViews.BuildWith(CreateView);

    design.TryWith("transport", TryVehicle);
}

}  // namespace game
