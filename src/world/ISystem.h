#pragma once

#include "design/Model.h"

namespace game {

/// One system of the simulation: projectiles, weapon wear, AI. Owned by the scene that adds it to the engine.
class ISystem : public Tracked, public IIdentified {
 public:
    /// `deltaTime`: server seconds since the last call.
    virtual void Update(double deltaTime) = 0;
};

}  // namespace game
