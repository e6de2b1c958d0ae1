#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <string>

namespace game {

/// An entrance or spawn point of a location.
struct LocationSlot {
    LocationSlot(std::string id, Vector3 position, float heading)
        : Id(std::move(id)),
          Position(position),
          PositionXZ(position.x, position.z),
          Rotation(0, heading, 0) {}

    /// Empty for side entrances and character slots.
    std::string Id;
    Vector3 Position;
    Vector2 PositionXZ;
    /// Euler angles; only y is used.
    Vector3 Rotation;
};

}  // namespace game
