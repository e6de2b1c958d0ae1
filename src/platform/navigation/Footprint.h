#pragma once

#include "platform/base/Math.h"

namespace platform {

/// The volume that an obstacle carves out of the navmesh: an upright box, or an upright cylinder if it has a
/// radius.
struct Footprint {
    Vector3 center{0, 0, 0};
    Vector2 right{1, 0};  // the box's x axis in the x-z plane
    Vector3 half{0, 0, 0};
    float radius = 0;

    Box Bounds() const;
    float DistanceTo(Vector2 point) const;
    friend bool operator==(const Footprint&, const Footprint&) = default;
};

}  // namespace platform
