#pragma once

#include "platform/base/Math.h"

namespace platform {

/// The volume of an obstacle: an upright box, or an upright cylinder if it has a radius. It is carved out of
/// the navmesh, or marked as a hazard.
struct Footprint {
    Vector3 center{0, 0, 0};
    Vector2 right{1, 0};  // the box's x axis in the x-z plane
    Vector3 half{0, 0, 0};
    float radius = 0;
    bool hazard = false;

    Box Bounds() const;
    float DistanceTo(Vector2 point) const;
    friend bool operator==(const Footprint&, const Footprint&) = default;
};

}  // namespace platform
