#pragma once

#include "design/Table.h"
#include "globalmap/model/RoadPart.h"
#include "globalmap/model/events/GlobalMapEvent.h"

#include <map>
#include <vector>

namespace game {

class GlobalMapDescription;
class IEntity;
class IResource;
class ITsNow;
class LocationDescription;
class TransportModel;

enum class CheckRideResult {
    Avalable,  ///< available
    NotEnoughFuel,
    NotEnoughTime,  ///< the event at the destination ends before the arrival
    NoTransport,
};

/// The player's place and travel on the global map, and the map's events. Property "global_map" of Player,
/// which updates it every frame and saves on GlobalMapChange.
///
/// A trip is a list of road parts timed on the server clock, so it goes on while the game is closed. The
/// commands do not validate: callers ask the matching Check first.
///
///     walk: MoveToPoint(to);
///     run:  MoveToPoint(to); if (CheckBoostMovement()) BoostMovement();
///     ride: MoveToPoint(to); Ride(vehicle);
class GlobalMapMovement : public IModel, public ISerializableNode {
 public:
    /// Needed because in here the property of the same name hides the class.
    using MapLocation = game::GlobalMapLocationDescription;

    /// The player's resources must exist already. Their clock stands still between two frames; events use the
    /// server clock itself.
    GlobalMapMovement(IEntity& player, const ITsNow& playerClock, const NodePtr& save);

    /// Catches up with the clock. Call once all of the player's properties exist: events award rewards.
    void Init() { Update(); }
    /// Detects the arrival and updates the events.
    void Update();
    NodePtr Serialize() const override;

    // Where the player is.

    const game::GlobalMapDescription& GlobalMapDescription() const { return _globalMapDescription; }
    /// The current map location; the destination while travelling.
    const MapLocation& GlobalMapLocationDescription() const { return *_globalMapLocationDescription; }
    /// The map location left last.
    const MapLocation& LastGlobalMapLocationDescription() const { return *_lastGlobalMapLocationDescription; }
    const std::string& HomeLocationId() const { return _homeGlobalMapLocationId; }
    /// The current level of the current map location.
    const LocationDescription& GetLocation() const;
    bool IsInsideLocation() const { return _insideLocation; }
    bool InsideHomeLocation() const;
    /// True from the start of a trip until the player first leaves a level there.
    bool IsFirstLocationEnter() const { return _isFirstLocationEnter; }

    int CurrentLevel() const { return _currentLevel; }
    void SetCurrentLevel(int level) { _currentLevel = level; }
    int PrevLevel() const { return _prevLevel; }
    void SetPrevLevel(int level) { _prevLevel = level; }
    void SetCurrentLevelAsPrev() { _prevLevel = _currentLevel; }
    /// Spawn point for the next level entry; empty for none.
    const std::string& EntranceSlot() const { return _entranceSlot; }
    void SetEntranceSlot(std::string slot) { _entranceSlot = std::move(slot); }
    void ClearCurrentEntrance() { _entranceSlot.clear(); }

    void EnterCurrentLocation();
    void LeaveCurrentLocation();
    /// Switches level or map location without a trip. Raises no event of its own.
    void SetLocation(const MapLocation& description, int levelIndex, std::string entrancePointId);
    /// Puts the player inside their home at once, after a death.
    void SetLocationToHome();

    // The current trip. Distances are in map units, times in seconds.

    bool IsMoving() const { return _isMoving; }
    /// Faster than walking.
    bool IsBoosted() const;
    /// Without a road: the player has a current vehicle with fuel.
    bool IsRide() const;
    /// Distance travelled by now. Raises ChangeSpeed when it finds that the next road part has begun.
    float Position();
    /// Arrival time. Throws without a road.
    double TsEnd() const;
    /// Time left of the whole trip.
    double TsLast() const;
    /// Time left of the current road part.
    double TimeLast() const;
    // The sides to which the drawn road bends, +1 or -1.
    float SignA() const { return _signA; }
    float SignB() const { return _signB; }
    void SetSignA(float sign) { _signA = sign; }
    void SetSignB(float sign) { _signB = sign; }

    // Estimates for the rest of the trip, from the position at the last update.
    int BoostEnergyPrice() const { return EnergyToRun(_distance - _position); }
    int BoostWaitTime() const;
    float CalcWaitTime(float speed) const { return CalcWaitTime(speed, _distance); }
    float CalcWaitTime(float speed, float distance) const;
    double GetArriveTime(float speed) const;
    float TimeBetweenLocations(const MapLocation& from, const MapLocation& to, float speed) const;

    // Starting a trip.

    float GetStartDistance(const MapLocation& destination) const;
    /// Energy needed to run all the way.
    int GetBoostPrice(const MapLocation& destination) const;
    bool CheckStartBoostPrice(const MapLocation& destination) const;
    bool CheckMoveToPoint(const MapLocation& destination) const;
    bool CheckBoostMovement() const;
    CheckRideResult CheckRideToPoint(const MapLocation& destination, const TransportModel* vehicle) const;
    /// In seconds. Where the fuel ends, the player walks on.
    double GetRideTime(const MapLocation& destination, const TransportModel& vehicle) const;

    /// Starts walking.
    void MoveToPoint(const MapLocation& destination);
    /// Pays energy and runs the rest of the trip.
    void BoostMovement();
    /// Right after MoveToPoint: rides as far as the fuel lasts and walks the rest.
    void Ride(TransportModel& vehicle);

    // Map events.

    const Table<GlobalMapEvent>& Events() const { return _events; }
    /// One spawn attempt for each event group.
    void SpawnEventsBehaviour();
    /// Spawns at most one event of the group, at a map location picked uniformly from all candidates.
    void SpawnEventBehaviour(std::string_view groupId);
    std::vector<const IGlobalMapEventDescription*> GetPossibleEvents(std::string_view groupId) const;

    /// With the start time of the road.
    Event<GlobalMapMovement&, double> MoveStarted;
    Event<GlobalMapMovement&> Arrived;
    Event<GlobalMapMovement&, GlobalMapEvent&> EventSpawned;
    /// With the map location left.
    Event<GlobalMapMovement&, const MapLocation&> ReturnedHome;
    /// The road or the current road part changed. Both numbers (energy price, time) are always 0.
    Event<GlobalMapMovement&, int, double> ChangeSpeed;
    /// The saved state changed. Follows each of the other events.
    Event<GlobalMapMovement&> GlobalMapChange;

 private:
    double Now() const;
    float RoundedTripDistance() const;
    int EnergyToRun(float distance) const;
    void Arrive();
    void LoadEvents(const NodePtr& save);
    void PauseEventHere(double ts);
    void ResumeEventAt(const MapLocation& location);
    void OnEventChanged(GlobalMapEvent&) { CallChanged(); }
    void CallSpeedChanged();
    void CallChanged() { GlobalMapChange.Raise(*this); }

    IEntity& _player;
    const ITsNow& _clock;
    IResource& _energyResource;
    std::string _homeGlobalMapLocationId;
    const game::GlobalMapDescription& _globalMapDescription;
    const MapLocation* _globalMapLocationDescription;
    const MapLocation* _lastGlobalMapLocationDescription;
    Table<GlobalMapEvent> _events;
    std::map<std::string, GlobalMapEvent*, std::less<>> _locationEvents;  // by map location id
    bool _insideLocation;
    bool _isFirstLocationEnter;
    double _startTs;
    float _signA, _signB;
    int _currentLevel, _prevLevel;
    std::string _entranceSlot;
    std::vector<RoadPart> _road;  // of the current or the last trip
    size_t _currentWayIndex = 0;
    float _position = 0;
    float _distance = 0;
    bool _isMoving = false;
    NodePtr _rawData = JsonNode::Make();
};

}  // namespace game
