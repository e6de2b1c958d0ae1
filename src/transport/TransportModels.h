#pragma once

#include "design/Description.h"
#include "design/IndexedCollection.h"
#include "transport/TransportModel.h"

namespace game {

class LocationTransportDescription;
class References;

/// The player's "transport": one vehicle per description, owned yet or not, each a property under its id.
class TransportModels : public Entity, public ISerializableNode {
 public:
    TransportModels(const Descriptions<TransportDescription>& descriptions, const NodePtr& save);

    /// The vehicle that the player is out with; null when on foot.
    TransportModel* GetCurrent() const;
    /// Parks every vehicle. Called when the home location starts.
    void ResetRide();
    NodePtr Serialize() const override;

    Event<TransportModel&> Changed;

 private:
    void OnVehicleChanged(TransportModel& vehicle) { Changed.Raise(vehicle); }

    std::vector<std::unique_ptr<TransportModel>> _vehicles;
};

struct TransportModelsContext {
    explicit TransportModelsContext(const References& references);

    const game::Descriptions<TransportDescription>& Descriptions;
};

/// The vehicles parked in a location, its "transports".
class IndexedTransportModels : public IndexedCollection<TransportModel, TransportModelsContext> {
 public:
    IndexedTransportModels(const ITsNow& tsNow, TransportModelsContext context, const NodePtr& save);

    /// Adds a new vehicle for the placement and awards it the spawn reward.
    TransportModel& Spawn(const LocationTransportDescription& placement);

 private:
    Owned<TransportModel> BuildItem(const std::string& descriptionId, const NodePtr& save) override;
    const std::string& GetDescriptionId(const TransportModel& vehicle) const override;
    const std::string& GetItemId(const TransportModel& vehicle) const override { return vehicle.Id(); }
    void AttachItem(TransportModel& vehicle) override;
    void DetachItem(TransportModel& vehicle) override;
    void OnVehicleChanged(TransportModel&) { CallChanged(); }
};

}  // namespace game
