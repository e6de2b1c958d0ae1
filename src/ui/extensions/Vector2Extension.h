#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

namespace game {

/// Where a direction points, as an angle of 0 to 360 degrees.
class Vector2Extension {
 public:
    Vector2Extension() = delete;

    /// From +y toward +x.
    static float Angle(Vector2 direction);
    static float AngleXY(Vector3 direction) { return Angle({direction.x, direction.y}); }
    /// Over the ground, from +z toward +x.
    static float AngleXZ(Vector3 direction) { return Angle({direction.x, direction.z}); }
    /// The turn about the vertical axis, as Euler angles, that looks along the direction.
    static Vector3 RotationVector(Vector3 direction) { return {0, AngleXZ(direction), 0}; }
};

}  // namespace game
