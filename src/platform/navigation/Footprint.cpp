/*
 * Computes an obstacle's axis-aligned bounds and its distance from a point on the ground.
 */
#include "platform/navigation/Footprint.h"

#include <cmath>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace platform {

Box Footprint::Bounds() const {
    // The extents of a turned box along the world axes; `right` must have length 1.
    const Vector3 reach(std::abs(right.x) * half.x + std::abs(right.y) * half.z + radius, half.y,
                        std::abs(right.y) * half.x + std::abs(right.x) * half.z + radius);
    return {center - reach, center + reach};
}

float Footprint::DistanceTo(Vector2 point) const {
    const Vector2 offset = point - Vector2(center.x, center.z);
    const Vector2 local(std::abs(glm::dot(offset, right)),
                        std::abs(glm::dot(offset, Vector2(-right.y, right.x))));
    // A cylinder gives negative distances inside, a box 0.
    return Length(glm::max(local - Vector2(half.x, half.z), Vector2(0, 0))) - radius;
}

}  // namespace platform
