/*
 * Moves the player between places of the global map and runs the timed events there. A trip is a
 * road of one or two parts with fixed start and end times, so the position is worked out from the
 * clock rather than added up per frame. MoveToPoint lays a walking road, which BoostMovement or
 * Ride may then replace; Update follows the clock and calls Arrive at the end. The destination
 * becomes the current location as soon as the trip starts. Events pause when the player arrives at
 * their place and resume when the player moves on, found through a table by location id.
 */
#include "globalmap/model/GlobalMapMovement.h"

#include "design/GameContext.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

// Rounds up to whole units. For 100 map units at speed 4, the ride takes 25 seconds; at 10 seconds
// per unit of fuel that is 2.5, so 3 units are needed.
int FuelToRide(float distance, const TransportDescription& vehicle) {
    return TruncateToInt(std::ceil(distance / vehicle.RideSpeed() / vehicle.SecondsPerFuel()));
}

// The way back from fuel to distance, without rounding: 2 units at 10 seconds each and speed 4
// reach 80 map units.
double RangeOfFuel(double fuel, const TransportDescription& vehicle) {
    return fuel * vehicle.SecondsPerFuel() * vehicle.RideSpeed();
}

}  // namespace

GlobalMapMovement::GlobalMapMovement(IEntity& player, const ITsNow& playerClock, const NodePtr& save)
    : _player(player),
      _clock(playerClock),
      _energyResource(PartOf<ResourceCollection>(&player, "resources")["energy"]),
      _homeGlobalMapLocationId(Raw::GetString(save, "home_global_map_id", "home")),
      _globalMapDescription(References::Instance().GlobalMaps()[Raw::GetString(save, "global_map_id", "0")]),
      _insideLocation(Raw::GetBool(save, "inside_location", true)),
      _isFirstLocationEnter(Raw::GetBool(save, "is_first_location_enter", true)),
      _startTs(Raw::GetDouble(save, "ts", 0)),
      _signA(Raw::GetFloat(save, "sign_a", 0)),
      _signB(Raw::GetFloat(save, "sign_b", 0)),
      _currentLevel(Raw::GetInt(save, "current_level", 0)),
      _prevLevel(Raw::GetInt(save, "prev_level", 0)),
      _entranceSlot(Raw::GetString(save, "spawn_point", "")) {
    const auto& locations = _globalMapDescription.Locations();
    // Throws for an unknown home. Later, no scene could be built.
    const MapLocation& home = locations[_homeGlobalMapLocationId];
    const std::string current = Raw::GetString(save, "global_map_location_id", home.Id());
    // These pointers refer to the map description's own entries, so they hold as long as the
    // design does.
    _globalMapLocationDescription = &locations[current];
    _lastGlobalMapLocationDescription =
        &locations[Raw::GetString(save, "last_global_map_location_id", current)];

    // A part's start time is not read from its own node: the first begins at the saved trip start,
    // each later one where the part before it ends. TsEnd() throws on an empty road, hence the
    // test.
    for (const NodePtr& part : Raw::GetNodeList(save, "road")) {
        _road.emplace_back(part, _road.empty() ? _startTs : TsEnd());
    }
    // Not saved, but rounded by the same function as in MoveToPoint, so a loaded trip has the
    // length it started with.
    _distance = RoundedTripDistance();
    // Derived from the road and the clock. A trip that ended while the game was closed therefore
    // loads as finished, and Arrive is not called for it.
    _isMoving = TsLast() > 0;

    LoadEvents(Raw::TryGetNode(save, "events"));
    // The trip's start, not its end: a player who arrived while the game was closed loses no event time.
    if (!_isMoving) PauseEventHere(_startTs);
}

void GlobalMapMovement::LoadEvents(const NodePtr& save) {
    // Walks the design, not the save: an event new to the design still gets an object, and a saved
    // one that the design has dropped is gone from the next save.
    for (const auto& [id, description] : _globalMapDescription.Events()) {
        auto event = std::make_unique<GlobalMapEvent>(id, _globalMapDescription, *description,
                                                      Raw::TryGetNode(save, id));
        event->Changed.Add<&GlobalMapMovement::OnEventChanged>(this);
        // The table borrows events that _events owns. GlobalMapDescription lets a place belong to
        // one event only, so no entry is overwritten.
        for (const std::string& location : description->Locations()) _locationEvents[location] = event.get();
        _events.Add(id, std::move(event));
    }
}

NodePtr GlobalMapMovement::Serialize() const {
    const NodePtr events = JsonNode::Make(_events.Size());
    for (const auto& [id, event] : _events) events->Set(id, event->Serialize());
    const ListPtr road = JsonList::Make(_road.size());
    for (const RoadPart& part : _road) road->Add(part.Serialize());

    // Whether the player is moving, the position and the distance are left out, because the
    // constructor derives the trip from the road, the start time and the two locations. The same
    // node is filled and returned on every call.
    _rawData->Set("global_map_id", _globalMapDescription.Id());
    _rawData->Set("home_global_map_id", _homeGlobalMapLocationId);
    _rawData->Set("global_map_location_id", _globalMapLocationDescription->Id());
    _rawData->Set("last_global_map_location_id", _lastGlobalMapLocationDescription->Id());
    _rawData->Set("inside_location", _insideLocation);
    _rawData->Set("is_first_location_enter", _isFirstLocationEnter);
    _rawData->Set("ts", _startTs);
    _rawData->Set("sign_a", _signA);
    _rawData->Set("sign_b", _signB);
    _rawData->Set("current_level", _currentLevel);
    _rawData->Set("spawn_point", _entranceSlot);
    _rawData->Set("prev_level", _prevLevel);
    _rawData->Set("events", events);
    _rawData->Set("road", road);
    return _rawData;
}

void GlobalMapMovement::Update() {
    if (_isMoving) {
        _position = Position();
        // The float lengths of a ride and a walk may add up to just under the distance, so the clock counts
        // too.
        if (_position >= _distance || Now() > TsEnd()) Arrive();
    }
    // Runs after a possible arrival, so the event at the destination is already paused when it is
    // updated.
    for (const auto& [id, event] : _events) event->Update(_player);
}

void GlobalMapMovement::Arrive() {
    // Whoever was away meanwhile arrives late, and the event has waited for them since the road's end.
    PauseEventHere(std::min(Now(), TsEnd()));
    // The state is settled before Arrived is raised, so its handlers see a player who stands
    // still.
    _isMoving = false;
    _currentWayIndex = 0;
    Arrived.Raise(*this);
    CallChanged();
    Log("GlobalMap: Arrived");
    // Reset last: while the handlers run, the field still holds the distance travelled.
    _position = 0;
}

double GlobalMapMovement::Now() const { return _clock.Now(); }

void GlobalMapMovement::CallSpeedChanged() {
    ChangeSpeed.Raise(*this, 0, 0);
    CallChanged();
}

// Levels

const LocationDescription& GlobalMapMovement::GetLocation() const {
    // Throws for a place that has no level with the current index, so ask only where there is one.
    return _globalMapLocationDescription->Level(_currentLevel);
}

bool GlobalMapMovement::InsideHomeLocation() const {
    // The location alone is not enough, as it already names the home while the player is still on
    // the way there.
    return _insideLocation && !_isMoving && _globalMapLocationDescription->Id() == _homeGlobalMapLocationId;
}

void GlobalMapMovement::EnterCurrentLocation() {
    _globalMapLocationDescription->EnterReward().Award(&_player);
    _insideLocation = true;
    CallChanged();
}

void GlobalMapMovement::LeaveCurrentLocation() {
    // Together with MoveToPoint, which sets the flag again, this makes it true from the start of a
    // trip until the player first leaves the place.
    _isFirstLocationEnter = false;
    _globalMapLocationDescription->LeaveReward().Award(&_player);
    _insideLocation = false;
    CallChanged();
}

void GlobalMapMovement::SetLocation(const MapLocation& description, int levelIndex,
                                    std::string entrancePointId) {
    // Both act on the old map location on purpose: its event stays paused behind the player.
    ResumeEventAt(*_globalMapLocationDescription);
    PauseEventHere(Now());

    // The player changes place or level without a trip: no road, distance or start time is
    // touched. The index is stored unchecked, and a wrong one makes GetLocation() throw later.
    _lastGlobalMapLocationDescription = std::exchange(_globalMapLocationDescription, &description);
    _prevLevel = std::exchange(_currentLevel, levelIndex);
    _entranceSlot = std::move(entrancePointId);
    description.StartWalkPlayerReward().Award(&_player);
}

void GlobalMapMovement::SetLocationToHome() {
    // Kept for the event and the listeners below, since the current location is overwritten next.
    // During a trip this is the destination, not the place the player set out from.
    const MapLocation& left = *_globalMapLocationDescription;
    _globalMapLocationDescription = &_globalMapDescription.Locations()[_homeGlobalMapLocationId];
    _lastGlobalMapLocationDescription = &left;
    _position = _distance = 0;
    _startTs = Now();
    _road.clear();  // loading would otherwise replay the old road from the new start time
    _currentWayIndex = 0;
    _isMoving = false;
    _insideLocation = true;
    _currentLevel = _prevLevel = 0;
    _entranceSlot.clear();

    ResumeEventAt(left);
    // Raised once the player is fully at home and the trip is gone, so that handlers may ask for
    // the location or start something new.
    ReturnedHome.Raise(*this, left);
    CallChanged();
}

// The current trip

bool GlobalMapMovement::IsBoosted() const {
    // Compares speeds, not the way of travelling, so a ride that is faster than walking counts as
    // boosted too. CheckBoostMovement thereby refuses a run during such a ride, but not during the
    // walk that follows it.
    return !_road.empty() && _road[_currentWayIndex].Speed > _globalMapDescription.MinSpeed();
}

bool GlobalMapMovement::IsRide() const {
    // The road is asked before the tank, because Ride takes the fuel in advance: a ride may go on
    // with an empty tank.
    if (!_road.empty()) return _road[_currentWayIndex].IsRide;
    const TransportModel* vehicle = PartOf<TransportModels>(&_player, "transport").GetCurrent();
    return vehicle && vehicle->Fuel().Amount() > 0;
}

float GlobalMapMovement::Position() {
    // Adds up the finished parts, then the share of the part under way. With 80 units ridden by
    // second 20 and a walk at speed 2 after that, second 25 gives 80 + 5 * 2 = 90.
    const double now = Now();
    float travelled = 0;
    size_t index = 0;
    for (; index < _road.size() && _road[index].TsEnd < now; ++index) travelled += _road[index].Distanse;
    // Past the last part the index is left as it was, so _currentWayIndex never points behind the
    // road.
    if (index == _road.size()) return travelled;

    // Computed before the events, whose handlers may replace the road.
    const float position = static_cast<float>(travelled + (now - _road[index].TsStart) * _road[index].Speed);
    // Handlers hear of the new speed when the player passes from one part to the next. The index
    // is stored before they are called, so IsBoosted() and IsRide() already answer for the new
    // part.
    if (std::exchange(_currentWayIndex, index) != index) CallSpeedChanged();
    return position;
}

double GlobalMapMovement::TsEnd() const {
    // Callers must know that there is a road; TsLast() is the form that gives 0 without one.
    if (_road.empty()) throw std::logic_error("the player has no road");
    return _road.back().TsEnd;
}

double GlobalMapMovement::TsLast() const { return _road.empty() ? 0 : std::max(0.0, TsEnd() - Now()); }

double GlobalMapMovement::TimeLast() const {
    // Time left in the present part alone, whereas TsLast() covers the whole road.
    return _road.empty() ? 0 : std::max(0.0, _road[_currentWayIndex].TsEnd - Now());
}

int GlobalMapMovement::BoostWaitTime() const {
    return TruncateToInt(CalcWaitTime(_globalMapDescription.MaxSpeed()));
}

float GlobalMapMovement::CalcWaitTime(float speed, float distance) const {
    // What has been travelled is taken off first, and the result is in whole seconds. From
    // position 40 of 100 at speed 8 it is 60 / 8 = 7.5, so 8 seconds.
    return std::ceil((distance - _position) / speed);
}

double GlobalMapMovement::GetArriveTime(float speed) const { return Now() + CalcWaitTime(speed); }

float GlobalMapMovement::TimeBetweenLocations(const MapLocation& from, const MapLocation& to,
                                              float speed) const {
    return CalcWaitTime(speed, from.DistanceTo(to));
}

float GlobalMapMovement::RoundedTripDistance() const {
    const double distance = _lastGlobalMapLocationDescription->DistanceTo(*_globalMapLocationDescription);
    // Rounds to hundredths of a map unit, so 12.346 becomes 12.35. GetStartDistance does not
    // round, so a forecast made before the trip may differ slightly from the trip itself.
    return static_cast<float>(std::nearbyint(distance * 100) / 100);
}

int GlobalMapMovement::EnergyToRun(float distance) const {
    // Rounds up twice, first to seconds and then to energy. For 100 units at speed 8 it is 12.5,
    // so 13 seconds; at 5 seconds per unit of energy that is 2.6, so 3 units.
    const double seconds = std::ceil(distance / _globalMapDescription.MaxSpeed());
    return TruncateToInt(std::ceil(seconds / _globalMapDescription.SecondsPerEnergy()));
}

// Starting a trip

float GlobalMapMovement::GetStartDistance(const MapLocation& destination) const {
    return _globalMapLocationDescription->DistanceTo(destination);
}

int GlobalMapMovement::GetBoostPrice(const MapLocation& destination) const {
    return EnergyToRun(GetStartDistance(destination));
}

bool GlobalMapMovement::CheckStartBoostPrice(const MapLocation& destination) const {
    return _energyResource.Amount() >= GetBoostPrice(destination);
}

bool GlobalMapMovement::CheckMoveToPoint(const MapLocation& destination) const {
    // LeaveCurrentLocation has to come first, as it clears the inside flag. A trip to the place
    // where the player already is gets refused.
    return !_insideLocation && !_isMoving && destination.Id() != _globalMapLocationDescription->Id();
}

bool GlobalMapMovement::CheckBoostMovement() const {
    return !IsBoosted() && _isMoving && _energyResource.Amount() >= BoostEnergyPrice();
}

CheckRideResult GlobalMapMovement::CheckRideToPoint(const MapLocation& destination,
                                                    const TransportModel* vehicle) const {
    if (!vehicle) return CheckRideResult::NoTransport;
    const double fuel = vehicle->Fuel().Amount();
    if (fuel <= 0) return CheckRideResult::NotEnoughFuel;

    // Too little fuel does not rule out the ride by itself: the rest may be walked if the
    // destination allows walking.
    const bool needsWalk = fuel < FuelToRide(GetStartDistance(destination), vehicle->Description());
    if (needsWalk && !destination.WalkRequirement().Check(&_player)) return CheckRideResult::NotEnoughFuel;

    const GlobalMapViewDescription& view =
        References::Instance().GlobalMapsView()[_globalMapDescription.Id()];
    const std::string& eventId = view.Locations()[destination.Id()].Event();
    // Without an event at the destination there is no deadline to meet.
    if (eventId.empty()) return CheckRideResult::Avalable;
    // The comparison is strict, so arriving in the very second the event ends is too late.
    return GetRideTime(destination, *vehicle) < _events[eventId].Ts() - Now()
               ? CheckRideResult::Avalable
               : CheckRideResult::NotEnoughTime;
}

double GlobalMapMovement::GetRideTime(const MapLocation& destination, const TransportModel& vehicle) const {
    const TransportDescription& design = vehicle.Description();
    const double fuel = vehicle.Fuel().Amount();
    const float distance = GetStartDistance(destination);
    // The same two cases as in Ride, so that the forecast matches the road it will lay.
    if (fuel >= FuelToRide(distance, design)) return std::ceil(distance / design.RideSpeed());
    // With 100 units to go, 2 units of fuel at 10 seconds each, riding speed 4 and walking speed
    // 2, it is 20 seconds of riding for 80 units plus 10 seconds of walking, 30 in all.
    return fuel * design.SecondsPerFuel() +
           std::ceil((distance - RangeOfFuel(fuel, design)) / _globalMapDescription.MinSpeed());
}

void GlobalMapMovement::MoveToPoint(const MapLocation& destination) {
    // Has to run before the exchange below, while the current location is still the one being
    // left.
    ResumeEventAt(*_globalMapLocationDescription);
    _lastGlobalMapLocationDescription = std::exchange(_globalMapLocationDescription, &destination);
    _currentLevel = _prevLevel = 0;
    _entranceSlot.clear();
    _isFirstLocationEnter = true;

    _isMoving = true;
    _position = 0;
    // Measured between the last and the current location, so both must be set by now.
    _distance = RoundedTripDistance();
    _startTs = Now();
    // Every trip starts as a walk over the whole distance; running and riding replace this road
    // afterwards.
    _road = {RoadPart(_distance, _globalMapDescription.MinSpeed(), false, _startTs)};
    _currentWayIndex = 0;
    _signA = RandomRoadSign();
    _signB = RandomRoadSign();

    destination.StartWalkPlayerReward().Award(&_player);
    // The trip is complete by now, so a handler may read it or change the way of travelling at
    // once.
    MoveStarted.Raise(*this, _startTs);
    CallChanged();
}

void GlobalMapMovement::BoostMovement() {
    // The price is taken before the road changes. CheckBoostMovement tells beforehand whether the
    // energy will do.
    _energyResource.SetAmount(_energyResource.Amount() - BoostEnergyPrice());
    // Backdated, so that a run over the whole road is at the present position now.
    const float speed = _globalMapDescription.MaxSpeed();
    // At position 40 with a running speed of 8, the start moves to 5 seconds ago, and 5 * 8 gives
    // 40 again. The start time must match the road, because the save rebuilds the road from it.
    _startTs = Now() - Position() / speed;
    _road = {RoadPart(_distance, speed, false, _startTs)};
    _currentWayIndex = 0;
    CallSpeedChanged();
}

void GlobalMapMovement::Ride(TransportModel& vehicle) {
    const TransportDescription& design = vehicle.Description();
    const double fuel = vehicle.Fuel().Amount();
    // The new road covers the whole distance from now on, so this belongs right after MoveToPoint,
    // while the position is still 0.
    const int needed = FuelToRide(_distance, design);
    const bool lasts = fuel >= needed;
    const float ridden = lasts ? _distance : static_cast<float>(RangeOfFuel(fuel, design));

    _startTs = Now();
    _road = {RoadPart(ridden, design.RideSpeed(), true, _startTs)};
    // TsEnd() is here the end of the ride just laid, so the walk follows without a gap. With 100
    // units to go and fuel for 80, the walk gets the remaining 20.
    if (!lasts) _road.emplace_back(_distance - ridden, _globalMapDescription.MinSpeed(), false, TsEnd());
    _currentWayIndex = 0;
    // The whole ride is paid for at the start, in the units that FuelToRide rounded up; if the
    // fuel does not last, the tank is emptied.
    vehicle.Fuel().SetAmount(lasts ? fuel - needed : 0);
    CallSpeedChanged();
}

// Map events

// Looked up by map location alone: the event pauses even while it runs at another of its locations.
void GlobalMapMovement::PauseEventHere(double ts) {
    const auto found = _locationEvents.find(_globalMapLocationDescription->Id());
    // An event that is already paused keeps its earlier pause time.
    if (found != _locationEvents.end() && !found->second->IsPaused()) found->second->Pause(ts);
}

// Also resumes an event that is not paused, which ends it. Kept on purpose: leaving never prolongs an event.
void GlobalMapMovement::ResumeEventAt(const MapLocation& location) {
    const auto found = _locationEvents.find(location.Id());
    if (found == _locationEvents.end()) return;
    Log("Exit from event: " + found->second->Description().Id());
    found->second->Resume();
}

void GlobalMapMovement::SpawnEventsBehaviour() {
    // Each group draws for itself, so one call may spawn several events, one per group at most.
    for (const auto& group : _globalMapDescription.EventGroups()) SpawnEventBehaviour(group.id);
}

std::vector<const IGlobalMapEventDescription*> GlobalMapMovement::GetPossibleEvents(
    std::string_view groupId) const {
    const auto& groups = _globalMapDescription.EventGroups();
    const auto group = std::ranges::find(groups, groupId, &game::GlobalMapDescription::EventGroup::id);
    // An unknown group is an error, unlike a known one with no event possible now, which gives an
    // empty list.
    if (group == groups.end()) throw std::out_of_range("no event group \"" + std::string(groupId) + "\"");

    std::vector<const IGlobalMapEventDescription*> possible;
    for (const auto& [id, event] : _events) {
        if (group->events.contains(id) && event->Check(_player)) possible.push_back(&event->Description());
    }
    return possible;
}

void GlobalMapMovement::SpawnEventBehaviour(std::string_view groupId) {
    // One event at one place. An event with three possible places enters the draw three times,
    // against once for an event with a single place.
    struct Candidate {
        const IGlobalMapEventDescription* description;
        const MapLocation* location;
        double duration;
    };
    std::vector<Candidate> candidates;
    for (const IGlobalMapEventDescription* description : GetPossibleEvents(groupId)) {
        for (const MapLocation* location : description->GetPossibleLocations(_player)) {
            const double duration = description->CalculateEventTime(_player, *location);
            // A duration of 0 takes the place out of the draw.
            if (duration != 0) candidates.push_back({description, location, duration});
        }
    }
    if (candidates.empty()) return;

    const Candidate& chosen = Random::Shared().Pick(candidates);
    GlobalMapEvent& event = _events[chosen.description->Id()];
    // The event gets its place and time before EventSpawned is raised, because handlers read both
    // from it.
    event.Set(_player, *chosen.location, chosen.duration, chosen.description->Level());
    EventSpawned.Raise(*this, event);
    CallChanged();
    Log("Event spawned " + chosen.location->Id() + " " + event.Id() + " " + std::to_string(chosen.duration));
}

}  // namespace game
