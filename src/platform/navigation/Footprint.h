#pragma once

#include "platform/base/Math.h"

namespace platform {

/// What an obstacle makes of the navmesh under it. Where several overlap, the first of this list holds.
enum class NavArea : unsigned char {
    Blocked,
    Door,    // opens for the player: only their paths lead through
    Hazard,  // walkable, but the player's paths avoid it where they can
};

/// The volume of an obstacle: an upright box, or an upright cylinder if it has a radius.
struct Footprint {
    Vector3 center{0, 0, 0};
    Vector2 right{1, 0};  // the box's x axis in the x-z plane
    Vector3 half{0, 0, 0};
    float radius = 0;
    NavArea area = NavArea::Blocked;

    Box Bounds() const;
    float DistanceTo(Vector2 point) const;
    friend bool operator==(const Footprint&, const Footprint&) = default;
};

}  // namespace platform
