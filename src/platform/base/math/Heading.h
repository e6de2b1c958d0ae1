#pragma once

#include "platform/base/Math.h"

#include <cmath>

namespace platform {

/// The yaw that faces along a direction, in degrees from +z toward +x, 0 to 360. Height is ignored.
inline float Heading(Vector3 direction) {
    const float angle = std::atan2(direction.x, direction.z) * DegreesPerRadian;
    return direction.x < 0 ? angle + 360 : angle;
}

/// The point on the ground plane below or above this one.
inline Vector3 Flattened(Vector3 point) { return {point.x, 0, point.z}; }

inline float SqrDistance(Vector3 a, Vector3 b) {
    const Vector3 offset = a - b;
    return offset.x * offset.x + offset.y * offset.y + offset.z * offset.z;
}

}  // namespace platform
