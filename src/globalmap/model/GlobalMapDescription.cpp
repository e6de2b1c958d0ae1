/*
 * Reads a global map and its places out of design nodes into descriptions that later code only
 * reads. The map's constructor builds the events and the places first, then the event groups from
 * lists of event ids, and lastly refuses a design in which two events claim one place. A place
 * holds its rules as built objects and its levels as pointers into the shared References, so the
 * level descriptions must be available there before a map is built and must outlive it.
 */
#include "globalmap/model/GlobalMapDescription.h"

#include "design/DesignVectors.h"
#include "design/References.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "location/model/LocationDescription.h"
#include "platform/base/Math.h"
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {

GlobalMapLocationDescription::GlobalMapLocationDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _walkRequirement(BuildRule<IRequirement>(node, "walk_requirement")),
      _runRequirement(BuildRule<IRequirement>(node, "run_requirement")),
      _startWalkPlayerReward(BuildRule<IReward>(node, "start_walk_player_reward")),
      _enterReward(BuildRule<IReward>(node, "enter_reward")),
      _leaveReward(BuildRule<IReward>(node, "leave_reward")),
      _enterLocationReward(BuildRule<IReward>(node, "enter_location_reward")),
      _leaveLocationReward(BuildRule<IReward>(node, "leave_location_reward")),
      _position(ReadVector2(node, "position")),
      _damageLocation(Raw::GetNodeList(node, "damage_location")),
      _codeLocation(Raw::GetString(node, "code_location", "")) {
    // Of the four requirements, this is the one put through the check; the walk, run and ride
    // rules are not.
    CheckObservable(*_requirement);
    // With an empty node the pointer stays null, which is what makes RideRequirement() fall back
    // to the run requirement.
    if (Raw::TryGetNode(node, "ride_requirement")->Size() > 0) {
        _rideRequirement = BuildRule<IRequirement>(node, "ride_requirement");
    }
    for (const std::string& level : Raw::GetIdList(node, "levels", "locations")) {
        // Places that list the same level share one pointer, so levels can be compared by address,
        // as GlobalMapModel::IsOnMap does.
        _levels.push_back(&References::Instance().Locations()[level]);
    }
}

GlobalMapLocationDescription::~GlobalMapLocationDescription() = default;

const LocationDescription& GlobalMapLocationDescription::Level(int index) const {
    // The signed size keeps the comparison right for negative indices. A place without levels
    // throws even for index 0.
    if (index < 0 || index >= std::ssize(_levels)) {
        throw std::out_of_range("map location \"" + Id() + "\" has no level " + std::to_string(index));
    }
    return *_levels[index];
}

float GlobalMapLocationDescription::DistanceTo(const GlobalMapLocationDescription& other) const {
    return Length(other._position - _position);
}

GlobalMapDescription::GlobalMapDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _minSpeed(Raw::GetFloat(node, "min_speed", 0)),
      _maxSpeed(Raw::GetFloat(node, "max_speed", 0)),
      _secondsPerEnergy(Raw::GetFloat(node, "seconds_per_energy", 0)),
      _events(BuildTypedDictionaryDescription<IGlobalMapEventDescription>(Raw::GetNode(node, "events"))),
      _locations(BuildDictionaryDescription<GlobalMapLocationDescription>(Raw::GetNode(node, "locations"))) {
    const NodePtr groups = Raw::GetNode(node, "event_groups");
    for (const JsonEntry& group : groups) {
        const std::vector<std::string> events = Raw::GetIdList(groups, group.Key(), MapEventIds);
        _eventGroups.push_back({std::string(group.Key()), {events.begin(), events.end()}});
    }
    // Has to come after the initializer list has filled _events, which it walks.
    CheckEventLocations();
}

GlobalMapDescription::~GlobalMapDescription() = default;

// Events are paused and resumed by map location, so each location may belong to one event only.
void GlobalMapDescription::CheckEventLocations() const {
    std::set<std::string_view> taken;
    for (const auto& [eventId, event] : _events) {
        for (const std::string& location : event->Locations()) {
            // The set spans all events, so a place listed twice by one event is refused as well.
            if (taken.insert(location).second) continue;
            throw JsonError(eventId + ": map location \"" + location + "\" already belongs to an event");
        }
    }
}

}  // namespace game
