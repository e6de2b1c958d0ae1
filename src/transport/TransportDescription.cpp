/*
 * Reads the design data of vehicle kinds and of vehicles placed in locations into read-only
 * descriptions. Rules are built at once, while resources, paint patterns, fuel behaviours and a
 * placed vehicle's initial state stay plain nodes for their users to parse.
 */
#include "transport/TransportDescription.h"

#include "design/DesignVectors.h"
#include "inventory/progress/UnlockModel.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {

// Numbers left out of the node get defaults: no minimum fuel, 0 seconds per fuel, and a speed of
// 1.2, which covers 12 map units in 10 seconds.
TransportDescription::TransportDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _rideReward(BuildRule<IReward>(node, "ride_reward")),
      _homeReward(BuildRule<IReward>(node, "home_reward")),
      _unlock(std::make_unique<UnlockDescription>("unlock", Raw::GetNode(node, "unlock"))),
      _slots(Raw::GetId(node, "slots", "inventories")),
      _inventories(Raw::GetId(node, "inventories", "inventories")),
      _defaultPaintPattern(Raw::TryGetId(node, "default_paint_pattern", "transport_views.*.paint_patterns")),
      _resources(Raw::GetNode(node, "resources")),
      _paintPatterns(Raw::GetNode(node, "paint_patterns")),
      _secondsPerFuel(Raw::GetFloat(node, "seconds_per_fuel", 0)),
      _rideSpeed(Raw::GetFloat(node, "ride_speed", 1.2f)),
      _rideFuelMin(Raw::GetInt(node, "ride_fuel_min", 0)),
      _fuelBehaviors(Raw::GetNode(node, "fuel_behaviors")) {}

// Defined here because the header only forward-declares the rule and unlock types, and the owning
// pointers need the complete types to delete them.
TransportDescription::~TransportDescription() = default;

// The vehicle kind is kept as an id, so it has to be looked up in "transport" when it is needed.
LocationTransportDescription::LocationTransportDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _position(ReadVector3(node, "position")),
      _rotation(Raw::GetFloat(node, "rotation", 0)),
      _transport(Raw::GetId(node, "transport", "transport")),
      _initNode(Raw::GetNode(node, "data")),
      _triggerId(Raw::GetString(node, "trigger_id", "")),
      _spawnReward(BuildRule<IReward>(node, "spawn_reward")) {}

// Kept out of the header for the same reason: IReward is incomplete there.
LocationTransportDescription::~LocationTransportDescription() = default;

}  // namespace game
