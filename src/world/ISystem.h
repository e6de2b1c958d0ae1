#pragma once

#include "design/Model.h"

namespace game {

/// One of the things that time does to the world: it moves projectiles, wears weapons, lets creatures think.
/// The scene that adds a system to the engine owns it.
class ISystem : public Tracked, public IIdentified {
 public:
    /// `deltaTime`: server seconds since the last call.
    virtual void Update(double deltaTime) = 0;
};

}  // namespace game
