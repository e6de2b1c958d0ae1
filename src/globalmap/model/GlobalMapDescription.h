#pragma once

#include "design/Description.h"
#include "platform/base/Vector.h"

#include <set>
#include <vector>

namespace game {

class IGlobalMapEventDescription;
class IRequirement;
class IReward;
class LocationDescription;

// Where map ids are defined in the design data, for RawNodeExtension::GetId.
inline constexpr std::string_view MapLocationIds = "global_maps.*.locations";
inline constexpr std::string_view MapEventIds = "global_maps.*.events";

/// A point on the global map: who may travel there, what entering and leaving award, and its levels.
class GlobalMapLocationDescription : public Description {
 public:
    GlobalMapLocationDescription(const std::string& id, const NodePtr& node);
    ~GlobalMapLocationDescription() override;

    /// The point is shown to the player.
    const IRequirement& Requirement() const { return *_requirement; }
    const IRequirement& WalkRequirement() const { return *_walkRequirement; }
    const IRequirement& RunRequirement() const { return *_runRequirement; }
    /// Defaults to the run requirement.
    const IRequirement& RideRequirement() const {
        return _rideRequirement ? *_rideRequirement : *_runRequirement;
    }

    // Awarded to the player.
    const IReward& StartWalkPlayerReward() const { return *_startWalkPlayerReward; }
    const IReward& EnterReward() const { return *_enterReward; }
    const IReward& LeaveReward() const { return *_leaveReward; }
    // Awarded to the level's LocationModel.
    const IReward& EnterLocationReward() const { return *_enterLocationReward; }
    const IReward& LeaveLocationReward() const { return *_leaveLocationReward; }

    const std::vector<const LocationDescription*>& Levels() const { return _levels; }
    /// Throws when there is no level with this index.
    const LocationDescription& Level(int index) const;

    /// In map units.
    Vector2 Position() const { return _position; }
    float DistanceTo(const GlobalMapLocationDescription& other) const;

    const std::vector<NodePtr>& DamageLocation() const { return _damageLocation; }
    const std::string& CodeLocation() const { return _codeLocation; }

 private:
    std::unique_ptr<const IRequirement> _requirement, _walkRequirement, _runRequirement, _rideRequirement;
    std::unique_ptr<const IReward> _startWalkPlayerReward, _enterReward, _leaveReward;
    std::unique_ptr<const IReward> _enterLocationReward, _leaveLocationReward;
    std::vector<const LocationDescription*> _levels;
    Vector2 _position;
    std::vector<NodePtr> _damageLocation;
    std::string _codeLocation;
};

/// An entry of "global_maps": travel speeds, map events and map locations.
class GlobalMapDescription : public Description {
 public:
    /// At most one event of a group is spawned per attempt.
    struct EventGroup {
        std::string id;
        std::set<std::string, std::less<>> events;
    };

    GlobalMapDescription(const std::string& id, const NodePtr& node);
    ~GlobalMapDescription() override;

    // Walking and running speed, in map units per second.
    float MinSpeed() const { return _minSpeed; }
    float MaxSpeed() const { return _maxSpeed; }
    /// Seconds of running that one unit of energy buys.
    float SecondsPerEnergy() const { return _secondsPerEnergy; }

    const std::vector<EventGroup>& EventGroups() const { return _eventGroups; }
    const Descriptions<IGlobalMapEventDescription>& Events() const { return _events; }
    const Descriptions<GlobalMapLocationDescription>& Locations() const { return _locations; }

 private:
    void CheckEventLocations() const;

    float _minSpeed, _maxSpeed, _secondsPerEnergy;
    std::vector<EventGroup> _eventGroups;
    Descriptions<IGlobalMapEventDescription> _events;
    Descriptions<GlobalMapLocationDescription> _locations;
};

}  // namespace game
