#pragma once

#include "platform/base/Math.h"

namespace platform {

/// What keeps walkers off the ground: an upright box, or an upright cylinder when it has a radius.
struct Footprint {
    Vector3 center{0, 0, 0};
    Vector2 right{1, 0};  // the direction of the box's width in the x-z plane
    Vector3 half{0, 0, 0};
    float radius = 0;

    Box Bounds() const;
    float DistanceTo(Vector2 point) const;
    friend bool operator==(const Footprint&, const Footprint&) = default;
};

}  // namespace platform
