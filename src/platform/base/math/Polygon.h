#pragma once

#include "platform/base/Vector.h"

#include <utility>
#include <vector>

namespace platform {

/// A closed 2D polygon of at least three corners, in either winding order.
class Polygon {
 public:
    Polygon() = default;
    explicit Polygon(std::vector<Vector2> corners) : _corners(std::move(corners)) {}

    const std::vector<Vector2>& Corners() const { return _corners; }
    bool Contains(Vector2 point) const;
    /// The nearest intersection with an edge.
    bool Raycast(Vector2 origin, Vector2 direction, Vector2& at) const;

 private:
    std::vector<Vector2> _corners;
};

}  // namespace platform
