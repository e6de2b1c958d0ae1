#pragma once

#include "platform/base/Vector.h"

#include <utility>
#include <vector>

namespace platform {

/// A closed outline in the plane, of three corners or more, in either direction of turning.
class Polygon {
 public:
    Polygon() = default;
    explicit Polygon(std::vector<Vector2> corners) : _corners(std::move(corners)) {}

    const std::vector<Vector2>& Corners() const { return _corners; }
    bool Contains(Vector2 point) const;
    /// The first point of the outline that a ray meets; false when it meets none.
    bool Raycast(Vector2 origin, Vector2 direction, Vector2& at) const;

 private:
    std::vector<Vector2> _corners;
};

}  // namespace platform
