#pragma once

#include "platform/base/Math.h"

#include <array>
#include <vector>

#include <glm/ext/matrix_float3x3.hpp>

namespace platform {

using Triangle = std::array<Vector3, 3>;

/// The form of a box, a ball or a capsule in the world, one for all three: everything within `radius` of a
/// turned box. The box of a ball is a point, that of a capsule a line along its y axis.
struct ConvexShape {
    Vector3 center{0, 0, 0};
    glm::mat3 axes{1};      // the directions of the box, as columns
    Vector3 core{0, 0, 0};  // half the size of the box
    float radius = 0;

    Box Bounds() const;
    /// The point itself when it lies inside.
    Vector3 ClosestPoint(Vector3 point) const;
    /// Where the ray enters, up to `distance`. One that starts inside does not hit.
    bool Raycast(const Ray& ray, float distance, float& at, Vector3& normal) const;
    void AppendTriangles(std::vector<Triangle>& triangles) const;
    /// But for rounding, which every turn of an object brings.
    bool HasSameSize(const ConvexShape& other) const;
    /// The same form, moved.
    ConvexShape At(Vector3 where) const { return {where, axes, core, radius}; }
};

/// How far two forms are apart. A negative distance: they overlap, and `normal * -distance` moves the first
/// one out.
struct Separation {
    float distance = 0;
    Vector3 normal{0, 1, 0};  // from the second to the first
};
Separation SeparationBetween(const ConvexShape& first, const ConvexShape& second);
Separation SeparationBetween(const ConvexShape& first, const Triangle& second);

/// Whether a form that moves along `way` runs into another one: after which part of the way (0 to 1), and the
/// direction that it is stopped in. Moving apart from what it already touches is free.
bool Sweep(const ConvexShape& moving, Vector3 motion, const ConvexShape& obstacle, float& fraction,
           Vector3& normal);
bool Sweep(const ConvexShape& moving, Vector3 motion, const Triangle& obstacle, float& fraction,
           Vector3& normal);

}  // namespace platform
