/*
 * Holds vehicles in two kinds of collection and passes their changes on. The player's collection
 * creates a vehicle for each description and writes them back under the same ids it reads. The one
 * for a location starts from its save and grows through Spawn, with the base class calling the
 * overrides here to build, identify and watch its items.
 */
#include "transport/TransportModels.h"

#include "design/References.h"
#include "rules/IReward.h"
#include "transport/TransportDescription.h"

namespace game {

TransportModels::TransportModels(const Descriptions<TransportDescription>& descriptions, const NodePtr& save)
    : Entity("transport") {
    for (const auto& [id, description] : descriptions) {
        _vehicles.push_back(AtPlace(id, [&] {
            // The vehicle keeps a reference to the description, so the descriptions must outlive
            // this object.
            return std::make_unique<TransportModel>(id, *description, Raw::TryGetNode(save, id));
        }));
        // The property holds a plain pointer; it stays valid while the vector grows, because the
        // vehicles are allocated separately.
        AddProperty(id, _vehicles.back().get())->Changed.Add<&TransportModels::OnVehicleChanged>(this);
    }
}

TransportModel* TransportModels::GetCurrent() const {
    for (const auto& vehicle : _vehicles) {
        if (vehicle->CheckRide()) return vehicle.get();
    }
    return nullptr;
}

void TransportModels::ResetRide() {
    // Vehicles that are not out get their home reward as well.
    for (const auto& vehicle : _vehicles) vehicle->Reset();
}

NodePtr TransportModels::Serialize() const {
    const NodePtr node = JsonNode::Make(_vehicles.size());
    for (const auto& vehicle : _vehicles) node->Set(vehicle->Id(), vehicle->Serialize());
    return node;
}

TransportModelsContext::TransportModelsContext(const References& references)
    : Descriptions(references.Transport()) {}

IndexedTransportModels::IndexedTransportModels(const ITsNow& tsNow, TransportModelsContext context,
                                               const NodePtr& save)
    : IndexedCollection(tsNow, context) {
    // Loading waits for this body, since virtual calls from the base constructor would not reach
    // the overrides below.
    Load(save);
}

TransportModel& IndexedTransportModels::Spawn(const LocationTransportDescription& placement) {
    auto created = MakeOwned<TransportModel>(placement.Id(), Context().Descriptions[placement.Transport()],
                                             placement.InitNode());
    TransportModel& vehicle = *created;
    AddItem(std::move(created));
    // The reward comes after AddItem, so the vehicle is already in the collection when it is
    // applied.
    placement.SpawnReward().Award(&vehicle);
    return vehicle;
}

Owned<TransportModel> IndexedTransportModels::BuildItem(const std::string& descriptionId,
                                                        const NodePtr& save) {
    // The saved "id" is that of the placement, while descriptionId selects the kind of vehicle.
    // Two vehicles of one kind thus keep separate ids.
    return MakeOwned<TransportModel>(Raw::GetString(save, "id", ""), Context().Descriptions[descriptionId],
                                     save);
}

const std::string& IndexedTransportModels::GetDescriptionId(const TransportModel& vehicle) const {
    return vehicle.Description().Id();
}

void IndexedTransportModels::AttachItem(TransportModel& vehicle) {
    vehicle.Changed.Add<&IndexedTransportModels::OnVehicleChanged>(this);
}

void IndexedTransportModels::DetachItem(TransportModel& vehicle) {
    // Handler and receiver must match those in AttachItem for the subscription to be found.
    vehicle.Changed.Remove<&IndexedTransportModels::OnVehicleChanged>(this);
}

}  // namespace game
