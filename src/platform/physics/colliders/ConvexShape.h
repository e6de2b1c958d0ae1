#pragma once

#include "platform/base/Math.h"

#include <array>
#include <vector>

#include <glm/ext/matrix_float3x3.hpp>

namespace platform {

using Triangle = std::array<Vector3, 3>;

/// A box, sphere or capsule in world space, as an oriented box inflated by `radius`. A sphere's box is a
/// point, a capsule's a segment along its y axis.
struct ConvexShape {
    Vector3 center{0, 0, 0};
    glm::mat3 axes{1};      // the directions of the box, as columns
    Vector3 core{0, 0, 0};  // half extents
    float radius = 0;

    Box Bounds() const;
    /// The point itself when it lies inside.
    Vector3 ClosestPoint(Vector3 point) const;
    /// The entry point within `distance`. A ray that starts inside misses.
    bool Raycast(const Ray& ray, float distance, float& at, Vector3& normal) const;
    void AppendTriangles(std::vector<Triangle>& triangles) const;
    /// With a tolerance for the rounding that rotation introduces.
    bool HasSameSize(const ConvexShape& other) const;
    /// The same shape at another position.
    ConvexShape At(Vector3 where) const { return {where, axes, core, radius}; }
};

/// Signed distance between two shapes (GJK/EPA). When negative they overlap, and `normal * -distance` moves
/// the first one out.
struct Separation {
    float distance = 0;
    Vector3 normal{0, 1, 0};  // from the second to the first
};
Separation SeparationBetween(const ConvexShape& first, const ConvexShape& second);
Separation SeparationBetween(const ConvexShape& first, const Triangle& second);

/// Shape cast along `motion`: gives the fraction (0 to 1) at the first contact and its normal. Moving away
/// from an existing contact is not a hit.
bool Sweep(const ConvexShape& moving, Vector3 motion, const ConvexShape& obstacle, float& fraction,
           Vector3& normal);
bool Sweep(const ConvexShape& moving, Vector3 motion, const Triangle& obstacle, float& fraction,
           Vector3& normal);

}  // namespace platform
