#pragma once

namespace game {

/// Moves on everything in the world that changes with time.
class IEngine {
 public:
    virtual ~IEngine() = default;
    /// `deltaTime`: server seconds since the last call.
    virtual void Update(double deltaTime) = 0;
};

}  // namespace game
