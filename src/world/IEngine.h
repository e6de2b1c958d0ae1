#pragma once

namespace game {

class ISystem;

/// Moves on everything in the world that changes with time. Systems may add and remove systems while they
/// run.
class IEngine {
 public:
    virtual ~IEngine() = default;
    /// From now on the system runs in every tick, after those that were added before it, and during a tick in
    /// that one already. An id that another system has is an error.
    virtual void Add(ISystem& system) = 0;
    /// Takes effect at the end of the next tick, or of the one that is running: the system still runs in it
    /// and keeps its id until then. A system that its owner drops leaves at once.
    virtual void Remove(ISystem& system) = 0;

    virtual bool InPause() const = 0;
    /// In a pause ticks do nothing, and removals wait as well.
    virtual void SetInPause(bool inPause) = 0;

    /// One tick. `deltaTime`: server seconds since the last one.
    virtual void Update(double deltaTime) = 0;
};

}  // namespace game
