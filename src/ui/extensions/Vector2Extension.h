#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

namespace game {

/// The heading of a direction, from 0 to 360 degrees.
class Vector2Extension {
 public:
    Vector2Extension() = delete;

    /// From +y toward +x.
    static float Angle(Vector2 direction);
    static float AngleXY(Vector3 direction) { return Angle({direction.x, direction.y}); }
    /// In the ground plane, from +z toward +x.
    static float AngleXZ(Vector3 direction) { return Angle({direction.x, direction.z}); }
    /// The Euler angles of the yaw that faces along the direction.
    static Vector3 RotationVector(Vector3 direction) { return {0, AngleXZ(direction), 0}; }
};

}  // namespace game
