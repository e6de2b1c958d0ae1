#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

namespace game {

class GlobalMapDescription;
class GlobalMapLocationDescription;
class IEntity;
class IGlobalMapEventDescription;

/// A timed happening at one map location. GlobalMapMovement owns one per event description and respawns it
/// again and again. Its countdown is paused while the player is at one of its locations. (`IGlobalMapEvent`)
///
/// The state follows from two numbers: paused while `_pauseDeltaTime` is above 0, else running until `_ts`.
class GlobalMapEvent : public IModel, public IIdentified, public ISerializableNode {
 public:
    GlobalMapEvent(std::string id, const GlobalMapDescription& map,
                   const IGlobalMapEventDescription& description, const NodePtr& save);

    const std::string& Id() const override { return _id; }
    const IGlobalMapEventDescription& Description() const { return _description; }
    /// Null before the first spawn, and after loading an event that had ended.
    const GlobalMapLocationDescription* MapLocation() const { return _mapLocationDescription; }
    int Level() const { return _level; }
    /// End time on the server clock; 0 when never spawned.
    double Ts() const { return _ts; }
    /// Time of the spawn. Not saved: 0 after loading and after the end.
    double StartTs() const { return _startTs; }
    /// Running or paused.
    bool IsVisible() const;
    /// Seconds that remain while paused.
    double PauseDeltaTime() const { return _pauseDeltaTime; }
    bool IsPaused() const { return _pauseDeltaTime > 0; }

    /// Ends the event once when its time is up, also if that was while the game was closed.
    void Update(IEntity& player);
    /// Keeps the time that remained at `ts`.
    void Pause(double ts);
    void Resume();
    /// Whether it may be spawned now. Random events roll their probability here.
    bool Check(const IEntity& player) const;
    /// Spawns it for `duration` seconds.
    void Set(IEntity& player, const GlobalMapLocationDescription& mapLocation, double duration, int level);
    NodePtr Serialize() const override;

    // Each passes MapLocation(), which may be null except in Started.

    /// With the end time.
    Event<GlobalMapEvent&, const GlobalMapLocationDescription*, double> Started;
    Event<GlobalMapEvent&, const GlobalMapLocationDescription*> Ended;
    /// With the remaining time.
    Event<GlobalMapEvent&, const GlobalMapLocationDescription*, double> Paused;
    Event<GlobalMapEvent&, const GlobalMapLocationDescription*> Resumed;
    /// Follows each of the other events.
    Event<GlobalMapEvent&> Changed;

 private:
    void End(IEntity& player);

    std::string _id;
    const IGlobalMapEventDescription& _description;
    double _ts;
    double _startTs = 0;
    double _lastTs;  // time of the last update
    double _pauseDeltaTime;
    int _level;
    const GlobalMapLocationDescription* _mapLocationDescription = nullptr;
};

}  // namespace game
