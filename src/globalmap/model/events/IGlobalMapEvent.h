#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

namespace game {

class GlobalMapLocationDescription;
class IEntity;
class IGlobalMapEventDescription;

/// A timed happening at one map location. GlobalMapMovement owns one per event description and respawns it
/// again and again. Its countdown is paused while the player is at one of its locations.
class IGlobalMapEvent : public IModel, public IIdentified, public ISerializableNode {
 public:
    virtual const IGlobalMapEventDescription& Description() const = 0;
    /// Null before the first spawn, and after loading an event that had ended.
    virtual const GlobalMapLocationDescription* MapLocation() const = 0;
    virtual int Level() const = 0;
    /// End time on the server clock; 0 when never spawned.
    virtual double Ts() const = 0;
    /// Time of the spawn. Not saved: 0 after loading and after the end.
    virtual double StartTs() const = 0;
    /// Running or paused.
    virtual bool IsVisible() const = 0;
    /// Seconds that remain while paused.
    virtual double PauseDeltaTime() const = 0;
    virtual bool IsPaused() const = 0;

    /// Ends the event once when its time is up, also if that was while the game was closed.
    virtual void Update(IEntity& player) = 0;
    /// Keeps the time that remained at `ts`.
    virtual void Pause(double ts) = 0;
    virtual void Resume() = 0;
    /// Whether it may be spawned now. Random events roll their probability here.
    virtual bool Check(const IEntity& player) const = 0;
    /// Spawns it for `duration` seconds.
    virtual void Set(IEntity& player, const GlobalMapLocationDescription& mapLocation, double duration,
                     int level) = 0;

    // Each passes MapLocation(), which may be null except in Started.

    /// With the end time.
    Event<IGlobalMapEvent&, const GlobalMapLocationDescription*, double> Started;
    Event<IGlobalMapEvent&, const GlobalMapLocationDescription*> Ended;
    /// With the remaining time.
    Event<IGlobalMapEvent&, const GlobalMapLocationDescription*, double> Paused;
    Event<IGlobalMapEvent&, const GlobalMapLocationDescription*> Resumed;
    /// Follows each of the other events.
    Event<IGlobalMapEvent&> Changed;
};

}  // namespace game
