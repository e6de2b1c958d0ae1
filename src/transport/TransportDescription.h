#pragma once

#include "design/Description.h"
#include "platform/base/Vector.h"

namespace game {

class IRequirement;
class IReward;
class UnlockDescription;

/// An entry of "transport": one kind of vehicle.
class TransportDescription : public TypedDescription {
 public:
    TransportDescription(const std::string& id, const NodePtr& node);
    ~TransportDescription() override;

    /// The player owns this vehicle.
    const IRequirement& Requirement() const { return *_requirement; }
    // Awarded to the vehicle. They are expected to set and to clear its "motorcycle_ride".
    const IReward& RideReward() const { return *_rideReward; }
    const IReward& HomeReward() const { return *_homeReward; }
    const UnlockDescription& Unlock() const { return *_unlock; }
    // Ids in "inventories", of the slots (paint pattern, fuel) and of the cargo.
    const std::string& Slots() const { return _slots; }
    const std::string& Inventories() const { return _inventories; }
    const std::string& DefaultPaintPattern() const { return _defaultPaintPattern; }
    const NodePtr& Resources() const { return _resources; }
    const NodePtr& PaintPatterns() const { return _paintPatterns; }
    float SecondsPerFuel() const { return _secondsPerFuel; }
    /// Map units per second.
    float RideSpeed() const { return _rideSpeed; }
    /// Minimum fuel needed to set off from home.
    int RideFuelMin() const { return _rideFuelMin; }
    /// {item id: IFuelBehaviour node}
    const NodePtr& FuelBehaviors() const { return _fuelBehaviors; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _rideReward, _homeReward;
    std::unique_ptr<const UnlockDescription> _unlock;
    std::string _slots, _inventories, _defaultPaintPattern;
    NodePtr _resources, _paintPatterns;
    float _secondsPerFuel, _rideSpeed;
    int _rideFuelMin;
    NodePtr _fuelBehaviors;
};

/// A vehicle parked in a location: an entry of the location's "transports". Its id is the placement id.
class LocationTransportDescription : public Description {
 public:
    LocationTransportDescription(const std::string& id, const NodePtr& node);
    ~LocationTransportDescription() override;

    Vector3 Position() const { return _position; }
    /// Yaw in degrees.
    float Rotation() const { return _rotation; }
    const std::string& Transport() const { return _transport; }
    /// The vehicle's initial state, in the format of its save.
    const NodePtr& InitNode() const { return _initNode; }
    /// The location trigger that is set when the player starts unlocking it.
    const std::string& TriggerId() const { return _triggerId; }
    /// Awarded to the new vehicle.
    const IReward& SpawnReward() const { return *_spawnReward; }

 private:
    Vector3 _position;
    float _rotation;
    std::string _transport;
    NodePtr _initNode;
    std::string _triggerId;
    std::unique_ptr<const IReward> _spawnReward;
};

}  // namespace game
