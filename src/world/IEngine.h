#pragma once

namespace game {

class ISystem;

/// Ticks the systems of the simulation. Systems may add and remove systems while they run.
class IEngine {
 public:
    virtual ~IEngine() = default;
    /// Systems run in insertion order; one added during a tick runs in that tick. Throws for a duplicate id.
    virtual void Add(ISystem& system) = 0;
    /// Takes effect at the end of the next tick, or of the one that is running: the system still runs in it
    /// and keeps its id until then. A destroyed system is removed at once.
    virtual void Remove(ISystem& system) = 0;

    virtual bool InPause() const = 0;
    /// While paused, ticks do nothing and removals stay pending.
    virtual void SetInPause(bool inPause) = 0;

    /// One tick. `deltaTime`: server seconds since the last one.
    virtual void Update(double deltaTime) = 0;
};

}  // namespace game
