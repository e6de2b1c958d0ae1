/*
 * Answers distance, ray and sweep queries for boxes, spheres and capsules, all stored as an
 * oriented box core plus a radius. Raycasts are solved directly in the shape's local space, where
 * radius 0 selects the box test and any other the capsule test. Separations let Bullet compare the
 * bare cores and subtract the radii afterwards. Sweeps call the separation repeatedly and advance
 * by the gap it reports.
 */
#include "platform/physics/colliders/ConvexShape.h"

#include "platform/physics/Bullet.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {
namespace {

/// A ray in a shape's local space. The origin is first advanced to near the shape, since squaring long
/// distances loses precision.
struct LocalRay {
    Vector3 origin;
    Vector3 direction;
    float skipped;

    LocalRay(const Ray& ray, const ConvexShape& convex) {
        const Vector3 motion = convex.center - ray.origin;
        // The ray parameter nearest to the centre, given a direction of length 1. From (0, 0,
        // -100) along +z towards a box of half size 1 at the origin it is 100; the local hit is
        // then at -1, and adding the two gives 99.
        skipped = glm::dot(motion, ray.direction);
        origin = (ray.direction * skipped - motion) * convex.axes;  // vector * matrix: the inverse rotation
        direction = ray.direction * convex.axes;
    }
};

// Slab test: the ray is inside the box between the latest entry and the earliest exit over the
// three axes. `at` may be negative, as it counts from the advanced origin.
bool RaycastBox(const LocalRay& ray, Vector3 half, float& at, Vector3& normal) {
    float enter = -std::numeric_limits<float>::max();
    float leave = std::numeric_limits<float>::max();
    int side = 0;
    for (int i = 0; i < 3; ++i) {
        // A ray parallel to this pair of faces would divide by zero. It misses when outside them,
        // and otherwise they set no limit.
        if (ray.direction[i] == 0) {
            if (std::abs(ray.origin[i]) > half[i]) return false;
            continue;
        }
        const float middle = -ray.origin[i] / ray.direction[i];
        const float reach = half[i] / std::abs(ray.direction[i]);
        if (middle - reach > enter) {
            enter = middle - reach;
            side = i;
        }
        leave = std::min(leave, middle + reach);
    }
    if (enter > leave) return false;
    at = enter;
    normal = Vector3(0, 0, 0);
    // The face entered last is the one hit, and its normal opposes the ray.
    normal[side] = ray.direction[side] > 0 ? -1.0f : 1.0f;
    return true;
}

// Solves the quadratic for a unit direction and takes the smaller root, the entry. With `from`
// (0.6, 0, 0), direction +z and radius 1, `root` is 0.64, `at` is -0.8 and the normal is (0.6, 0,
// -0.8).
bool RaycastSphere(const LocalRay& ray, float height, float radius, float& at, Vector3& normal) {
    const Vector3 from = ray.origin - Vector3(0, height, 0);
    const float along = glm::dot(from, ray.direction);
    const float root = along * along - glm::dot(from, from) + radius * radius;
    if (root < 0) return false;
    at = -along - std::sqrt(root);
    normal = (from + ray.direction * at) / radius;
    return true;
}

bool RaycastCapsule(const LocalRay& ray, float half, float radius, float& at, Vector3& normal) {
    const Vector2 from(ray.origin.x, ray.origin.z);
    const Vector2 motion(ray.direction.x, ray.direction.z);
    const float square = glm::dot(motion, motion);
    // Along the axis the quadratic below would divide by almost zero. A ray going up can only
    // enter through the lower cap, one going down through the upper.
    if (square < 1e-12f) return RaycastSphere(ray, ray.direction.y > 0 ? -half : half, radius, at, normal);
    const float along = glm::dot(from, motion);
    const float root = along * along - square * (glm::dot(from, from) - radius * radius);
    if (root < 0) return false;
    at = (-along - std::sqrt(root)) / square;
    const float height = ray.origin.y + ray.direction.y * at;
    // The endless cylinder was entered beyond the segment, so only the cap at that end can be hit
    // first.
    if (std::abs(height) > half) return RaycastSphere(ray, std::copysign(half, height), radius, at, normal);
    normal = Vector3(from.x + motion.x * at, 0, from.y + motion.y * at) / radius;
    return true;
}

Separation SeparationBetween(const btConvexShape& first, const btTransform& firstPlace,
                             const btConvexShape& second, const btTransform& secondPlace, float radii) {
    btGjkEpaSolver2::sResults results;
    const btVector3 guess = firstPlace.getOrigin() - secondPlace.getOrigin();
    if (btGjkEpaSolver2::Distance(&first, firstPlace, &second, secondPlace, guess, results)) {
        // Bullet's normal points from the second shape to the first.
        return {static_cast<float>(results.distance) - radii, FromBullet(results.normal)};
    }
    // Distance fails when the cores themselves overlap; Penetration then yields a negative
    // distance.
    if (btGjkEpaSolver2::Penetration(&first, firstPlace, &second, secondPlace, guess, results, false)) {
        return {static_cast<float>(results.distance) - radii, FromBullet(results.normal)};
    }
    // Neither solver gave an answer: treat the cores as just touching and push up.
    return {-radii, {0, 1, 0}};
}

/// Conservative advancement: repeatedly moves by the distance that is known to be free. A face is reached in
/// one iteration, an edge in a few.
template <class Still>
bool SweepTo(const ConvexShape& moving, Vector3 motion, const Still& obstacle, float& fraction,
             Vector3& normal) {
    // Gaps below this count as contact. The steps approach an edge ever more slowly and might not
    // reach exactly zero.
    constexpr float Touching = 1e-3f;
    fraction = 0;
    for (int i = 0; i < 24; ++i) {
        const Separation separation =
            SeparationBetween(moving.At(moving.center + motion * fraction), obstacle);
        // How much of the gap the whole motion closes along the normal. Zero or less means sliding
        // or moving away, and zero motion ends here too.
        const float closing = -glm::dot(separation.normal, motion);
        if (closing <= 1e-6f * Length(motion)) return false;
        normal = separation.normal;
        if (separation.distance < Touching) return true;
        // A gap of 2 with `closing` 8 advances by 0.25. Convex shapes cannot meet sooner, so no
        // step passes through the obstacle.
        fraction += separation.distance / closing;
        if (fraction >= 1) return false;
    }
    // Still approaching after the last iteration: report a hit at the free fraction reached so
    // far, so that the mover stops early instead of passing through.
    return true;
}

struct Core {
    btBoxShape shape;
    btTransform place;
    explicit Core(const ConvexShape& convex)
        : shape(ToBullet(convex.core)), place(ToBullet(convex.axes), ToBullet(convex.center)) {
        // Bullet takes a box's margin out of its half extents, which would distort the core; all
        // rounding comes from the radius.
        shape.setMargin(0);
    }
};

}  // namespace

Box ConvexShape::Bounds() const {
    Vector3 reach(radius, radius, radius);
    // Each axis adds its absolute share: a unit half-extent cube turned 45 degrees about y reaches
    // about 1.414 along x.
    for (int i = 0; i < 3; ++i) reach += glm::abs(axes[i]) * core[i];
    return {center - reach, center + reach};
}

bool ConvexShape::HasSameSize(const ConvexShape& other) const {
    // The tolerance is relative: when core length and radius add up to 1, a difference of 0.001
    // passes.
    return Length(core - other.core) + std::abs(radius - other.radius) <= 1e-3f * (Length(core) + radius);
}

Vector3 ConvexShape::ClosestPoint(Vector3 point) const {
    // Multiplying by `axes` from the right turns into local space, where the clamp finds the
    // nearest core point; from the left it turns back.
    const Vector3 inside = center + axes * glm::clamp((point - center) * axes, -core, core);
    const Vector3 motion = point - inside;
    const float distance = Length(motion);
    // The comparison also catches distance 0, so the division never sees it.
    return distance <= radius ? point : inside + motion / distance * radius;
}

bool ConvexShape::Raycast(const Ray& ray, float distance, float& at, Vector3& normal) const {
    const LocalRay near(ray, *this);
    const bool hit =
        radius == 0 ? RaycastBox(near, core, at, normal) : RaycastCapsule(near, core.y, radius, at, normal);
    // Back to distances from the real origin before the range checks. A negative value means the
    // entry lies behind the start.
    at += near.skipped;
    if (!hit || at < 0 || at > distance) return false;
    normal = axes * normal;
    return true;
}

void ConvexShape::AppendTriangles(std::vector<Triangle>& triangles) const {
    const Core box(*this);
    // Bullet's capsule height excludes the caps, hence twice the half segment. The minimum radius
    // only keeps the capsule valid when the box is used instead.
    const btCapsuleShape capsule(std::max(radius, 1e-3f), 2 * core.y);
    btShapeHull hull(radius == 0 ? static_cast<const btConvexShape*>(&box.shape) : &capsule);
    hull.buildHull(0);
    const auto corner = [&](unsigned number) {
        return center + axes * FromBullet(hull.getVertexPointer()[number]);
    };
    const unsigned* corners = hull.getIndexPointer();
    for (int i = 0; i < hull.numIndices(); i += 3) {
        triangles.push_back({corner(corners[i]), corner(corners[i + 1]), corner(corners[i + 2])});
    }
}

Separation SeparationBetween(const ConvexShape& first, const ConvexShape& second) {
    const Core a(first);
    const Core b(second);
    return SeparationBetween(a.shape, a.place, b.shape, b.place, first.radius + second.radius);
}

Separation SeparationBetween(const ConvexShape& first, const Triangle& second) {
    const Core a(first);
    btTriangleShape b(ToBullet(second[0]), ToBullet(second[1]), ToBullet(second[2]));
    b.setMargin(0);
    // The corners are already in world space, so the triangle needs no transform.
    return SeparationBetween(a.shape, a.place, b, btTransform::getIdentity(), first.radius);
}

bool Sweep(const ConvexShape& moving, Vector3 motion, const ConvexShape& obstacle, float& fraction,
           Vector3& normal) {
    return SweepTo(moving, motion, obstacle, fraction, normal);
}

bool Sweep(const ConvexShape& moving, Vector3 motion, const Triangle& obstacle, float& fraction,
           Vector3& normal) {
    return SweepTo(moving, motion, obstacle, fraction, normal);
}

}  // namespace platform
