/*
 * Decides whether a map event may spawn, where, and for how long. Check comes first,
 * GetPossibleLocations then gives the candidates, and CalculateEventTime gives a duration for one
 * of them, where 0 rejects it. The random kind uses a probability and a time range, while the
 * regular kind works from the player's energy, converted into map distance and travel time.
 * Nothing is stored between the calls: each reads the player's movement and energy afresh.
 */
#include "globalmap/model/events/GlobalMapEventDescription.h"

#include "design/GameContext.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "platform/base/random/Random.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const GlobalMapMovement& MovementOf(const IEntity& player) {
    return PartOf<GlobalMapMovement>(&player, "global_map");
}

RecoveryResource& EnergyOf(const IEntity& player) {
    return PartOf<ResourceCollection>(&player, "resources").Get<RecoveryResource>("energy");
}

// The distance run at full speed on one unit of energy: at speed 4 and 5 seconds per unit, 20 map
// units.
float DistancePerEnergy(const GlobalMapDescription& map) { return map.MaxSpeed() * map.SecondsPerEnergy(); }

}  // namespace

GlobalMapEventDescription::GlobalMapEventDescription(const std::string& id, const NodePtr& node)
    : IGlobalMapEventDescription(id, node),
      _locations(Raw::GetIdList(node, "locations", MapLocationIds)),
      _playerRequirement(BuildRule<IRequirement>(node, "player_requirement")),
      _playerReward(BuildRule<IReward>(node, "player_reward")),
      _completePlayerReward(BuildRule<IReward>(node, "complete_player_reward")),
      _level(Raw::GetInt(node, "level", 0)) {}

// Defined where IRequirement and IReward are complete types, as destroying the owned rules
// requires.
GlobalMapEventDescription::~GlobalMapEventDescription() = default;

bool GlobalMapEventDescription::Check(const IEntity& player) const {
    return _playerRequirement->Check(&player);
}

IGlobalMapEventDescription::MapLocations GlobalMapEventDescription::AllLocations(
    const IEntity& player) const {
    const GlobalMapDescription& map = MovementOf(player).GlobalMapDescription();
    MapLocations locations;
    // The description holds ids alone; the locations come from the map the player is on.
    for (const std::string& id : _locations) locations.push_back(&map.Locations()[id]);
    return locations;
}

RandomGlobalMapEventDescription::RandomGlobalMapEventDescription(const std::string& id, const NodePtr& node)
    : GlobalMapEventDescription(id, node),
      _probability(Raw::GetFloat(node, "probability", 0)),
      _timeRange(FloatRange::Read(node, "time_range")) {}

bool RandomGlobalMapEventDescription::Check(const IEntity& player) const {
    // The roll is made only after the requirement passes. Every such call rolls again, so two
    // calls in a row may disagree.
    return GlobalMapEventDescription::Check(player) && Random::Shared().Float(0, 1) <= _probability;
}

RegularGlobalMapEventDescription::RegularGlobalMapEventDescription(const std::string& id, const NodePtr& node)
    : GlobalMapEventDescription(id, node),
      _eventEnergyEps(Raw::GetInt(node, "event_energy_eps", 0)),
      _eventMinTime(Raw::GetInt(node, "event_min_time", 0)),
      _eventEasyRange(FloatRange::Read(node, "event_easy_range")),
      _maxEnergyPercent(Raw::GetFloat(node, "max_energy_percent", 0)),
      _easyMaxEnergyPercent(Raw::GetFloat(node, "easy_max_energy_percent", 0)),
      _easyRequirement(BuildRule<IRequirement>(node, "easy_requirement")) {}

RegularGlobalMapEventDescription::~RegularGlobalMapEventDescription() = default;

bool RegularGlobalMapEventDescription::Check(const IEntity& player) const {
    if (!GlobalMapEventDescription::Check(player)) return false;
    RecoveryResource& energy = EnergyOf(player);
    // The casts keep the fraction if the amounts are integers: 30 of 100 gives 0.3, which passes a
    // limit of 0.4 but not one of 0.2.
    const float share = static_cast<float>(energy.Amount()) / static_cast<float>(energy.MaxAmount());
    return share <= (_easyRequirement->Check(&player) ? _easyMaxEnergyPercent : _maxEnergyPercent);
}

IGlobalMapEventDescription::MapLocations RegularGlobalMapEventDescription::GetPossibleLocations(
    const IEntity& player) const {
    const GlobalMapMovement& movement = MovementOf(player);
    RecoveryResource& energy = EnergyOf(player);
    const double amount = energy.Amount();
    const float unit = DistancePerEnergy(movement.GlobalMapDescription());
    const bool easy = _easyRequirement->Check(&player);
    // With 20 map units per energy, 10 energy of 100 and a margin of 2, the normal band is 20 * 12
    // = 240 to 20 * 100 = 2000. An easy player gets 0 to 20 * 10 = 200. If energy plus margin
    // exceeds the maximum, the normal band is empty and no location remains.
    const double nearest = easy ? 0 : unit * (amount + _eventEnergyEps);
    const double farthest = unit * (easy ? amount : energy.MaxAmount());

    MapLocations locations = AllLocations(player);
    std::erase_if(locations, [&](const GlobalMapLocationDescription* location) {
        // CalculateEventTime uses this same distance, so placing and timing agree. Locations
        // exactly on a bound stay in.
        const float distance = movement.GetStartDistance(*location);
        return distance < nearest || distance > farthest;
    });
    return locations;
}

double RegularGlobalMapEventDescription::CalculateEventTime(
    const IEntity& player, const GlobalMapLocationDescription& mapLocation) const {
    const GlobalMapMovement& movement = MovementOf(player);
    const GlobalMapDescription& map = movement.GlobalMapDescription();
    RecoveryResource& energy = EnergyOf(player);
    const double amount = energy.Amount();
    const float distance = movement.GetStartDistance(mapLocation);
    // The sampled factor multiplies the walking time: distance 200 at minimum speed 1 with factor
    // 1.5 gives 300 seconds.
    if (_easyRequirement->Check(&player)) return distance * _eventEasyRange.Sample() / map.MinSpeed();

    const float unit = DistancePerEnergy(map);
    // Energy for the trip in whole units, rounded down: 650 / 20 = 32.5 becomes 32.
    const float needed = std::floor(distance / unit);
    // The first upper bound: run until energy and margin are used up, then walk. For distance 600,
    // 20 map units per energy, 10 energy, margin 2 and speeds 4 and 1, needed is 30 and the bound
    // is 240 / 4 + 20 * 20 / 1 = 460 seconds.
    const double runThenWalk =
        unit * (amount + _eventEnergyEps) / map.MaxSpeed() + unit * (needed - amount) / map.MinSpeed();
    const double walk = distance / map.MinSpeed();
    // Turns the clock time at which the needed energy is reached into a wait from now, comparable
    // with the other two bounds.
    const double recover = energy.TsAtAmount(needed) - GameContext::Current().TsNow().Now();
    const double longest = std::min({runThenWalk, walk, recover});
    // The event must last at least as long as a run at full speed, and never less than the minimum
    // time. In the example above that is 600 / 4 = 150 seconds, unless the minimum is higher.
    const double shortest = std::max<double>(distance / map.MaxSpeed(), _eventMinTime);
    // No duration fits between the bounds, for instance 100 against 150, so the location is ruled
    // out.
    if (longest < shortest) return 0;
    return shortest + Random::Shared().Float(0, static_cast<float>(longest - shortest));
}

}  // namespace game
