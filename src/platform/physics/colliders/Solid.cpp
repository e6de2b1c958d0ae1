/*
 * Measures solids made of a box core, given by half extents along turned axes, and a radius around
 * it. Raycast works in the solid's own space with closed formulas: a box without a radius, a
 * capsule along y with one. GapBetween hands the bare cores to Bullet's GJK and EPA and takes off
 * the radii afterwards. Sweep builds on that gap, stepping along the way until the two touch.
 */
#include "platform/physics/colliders/Solid.h"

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

/// A ray in the space of a form: its origin is moved near first, since squares of long ways lose the short
/// ones.
struct NearRay {
    Vector3 origin;
    Vector3 direction;
    float skipped;

    // The direction must have length one, or the dot product is no distance. With the centre 5
    // ahead on the ray, skipped is 5 and the local origin is the point closest to the centre;
    // Raycast adds the 5 again.
    NearRay(const Ray& ray, const Solid& solid) {
        const Vector3 way = solid.center - ray.origin;
        skipped = glm::dot(way, ray.direction);
        origin = (ray.direction * skipped - way) * solid.axes;  // a vector before a matrix: turned back
        direction = ray.direction * solid.axes;
    }
};

// Cuts the ray with three pairs of planes; the last entry and the first exit count. With half 1
// and a local ray from 0 along x, the entry is -1 and the exit 1, so at is -1 and the normal
// points to -x.
bool HitBox(const NearRay& ray, Vector3 half, float& at, Vector3& normal) {
    float enter = -std::numeric_limits<float>::max();
    float leave = std::numeric_limits<float>::max();
    int side = 0;
    for (int i = 0; i < 3; ++i) {
        // A ray parallel to these planes has no crossing to divide out: it runs between them or
        // misses.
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
    normal[side] = ray.direction[side] > 0 ? -1.0f : 1.0f;
    return true;
}

bool HitBall(const NearRay& ray, float height, float radius, float& at, Vector3& normal) {
    const Vector3 from = ray.origin - Vector3(0, height, 0);
    const float along = glm::dot(from, ray.direction);
    const float root = along * along - glm::dot(from, from) + radius * radius;
    if (root < 0) return false;
    at = -along - std::sqrt(root);
    normal = (from + ray.direction * at) / radius;
    return true;
}

bool HitCapsule(const NearRay& ray, float half, float radius, float& at, Vector3& normal) {
    const Vector2 from(ray.origin.x, ray.origin.z);
    const Vector2 way(ray.direction.x, ray.direction.z);
    const float square = glm::dot(way, way);
    // Along the axis square nears zero and the side cannot be entered, so the ball met first
    // decides: the lower one for a ray going up.
    if (square < 1e-12f) return HitBall(ray, ray.direction.y > 0 ? -half : half, radius, at, normal);
    const float along = glm::dot(from, way);
    const float root = along * along - square * (glm::dot(from, from) - radius * radius);
    if (root < 0) return false;
    at = (-along - std::sqrt(root)) / square;
    const float height = ray.origin.y + ray.direction.y * at;
    // So far the cylinder was endless. An entry beyond its straight part leaves the ball at that
    // end to decide.
    if (std::abs(height) > half) return HitBall(ray, std::copysign(half, height), radius, at, normal);
    normal = Vector3(from.x + way.x * at, 0, from.y + way.y * at) / radius;
    return true;
}

// Cores 0.3 apart with radii adding up to 0.5 give -0.2, an overlap whose direction still comes
// from the distance query. Overlapping cores need the penetration query.
Gap GapBetween(const btConvexShape& first, const btTransform& firstPlace, const btConvexShape& second,
               const btTransform& secondPlace, float radii) {
    btGjkEpaSolver2::sResults results;
    const btVector3 guess = firstPlace.getOrigin() - secondPlace.getOrigin();
    if (btGjkEpaSolver2::Distance(&first, firstPlace, &second, secondPlace, guess, results)) {
        // The library gives the way from the second to the first, and its length.
        return {static_cast<float>(results.distance) - radii, FromBullet(results.normal)};
    }
    if (btGjkEpaSolver2::Penetration(&first, firstPlace, &second, secondPlace, guess, results, false)) {
        return {static_cast<float>(results.distance) - radii, FromBullet(results.normal)};
    }
    // With no answer from either query the cores count as touching, with up as the direction.
    return {-radii, {0, 1, 0}};
}

/// Goes on by the distance that is surely free, again and again. A flat side is reached in one step, an edge
/// in a few.
template <class Still>
bool SweepTo(const Solid& moving, Vector3 way, const Still& still, float& part, Vector3& normal) {
    constexpr float Touching = 1e-3f;
    part = 0;
    for (int i = 0; i < 24; ++i) {
        const Gap gap = GapBetween(moving.At(moving.center + way * part), still);
        // How much the gap shrinks over the whole way. It is checked before the distance, so a
        // solid that touches but slides along or moves off is not stopped.
        const float closing = -glm::dot(gap.normal, way);
        if (closing <= 1e-6f * Length(way)) return false;
        normal = gap.normal;
        if (gap.distance < Touching) return true;
        // With a way of 2 straight at a face 0.5 off, closing is 2 and part becomes 0.25, where
        // the next round finds them touching.
        part += gap.distance / closing;
        if (part >= 1) return false;
    }
    return true;
}

struct Core {
    btBoxShape shape;
    btTransform place;
    explicit Core(const Solid& solid)
        : shape(ToBullet(solid.core)), place(ToBullet(solid.axes), ToBullet(solid.center)) {
        // Bullet takes its margin out of the box's extents, so queries without margins would see a
        // core that is too small.
        shape.setMargin(0);
    }
};

}  // namespace

// Half extents of 1 turned by 45 degrees about z reach 0.707 + 0.707 = 1.414 along x; the radius
// adds the same in each direction.
Box Solid::Bounds() const {
    Vector3 reach(radius, radius, radius);
    for (int i = 0; i < 3; ++i) reach += glm::abs(axes[i]) * core[i];
    return {center - reach, center + reach};
}

bool Solid::HasSizeOf(const Solid& other) const {
    return Length(core - other.core) + std::abs(radius - other.radius) <= 1e-3f * (Length(core) + radius);
}

Vector3 Solid::ClosestPoint(Vector3 point) const {
    const Vector3 inside = center + axes * glm::clamp((point - center) * axes, -core, core);
    const Vector3 way = point - inside;
    const float distance = Length(way);
    // A point within the solid comes back as it is, which also keeps a distance of zero out of the
    // division.
    return distance <= radius ? point : inside + way / distance * radius;
}

bool Solid::Raycast(const Ray& ray, float distance, float& at, Vector3& normal) const {
    const NearRay near(ray, *this);
    const bool hit =
        radius == 0 ? HitBox(near, core, at, normal) : HitCapsule(near, core.y, radius, at, normal);
    at += near.skipped;
    // A ray that starts inside has its entry behind it, so at is negative and it counts as a miss.
    // The caller's at is changed even then.
    if (!hit || at < 0 || at > distance) return false;
    normal = axes * normal;
    return true;
}

void Solid::AddSurface(std::vector<Triangle>& triangles) const {
    const Core box(*this);
    // Built for boxes too, so the radius is kept above zero.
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

Gap GapBetween(const Solid& first, const Solid& second) {
    const Core a(first);
    const Core b(second);
    return GapBetween(a.shape, a.place, b.shape, b.place, first.radius + second.radius);
}

Gap GapBetween(const Solid& first, const Triangle& second) {
    const Core a(first);
    btTriangleShape b(ToBullet(second[0]), ToBullet(second[1]), ToBullet(second[2]));
    b.setMargin(0);
    // The triangle's corners are already in world space, hence the identity.
    return GapBetween(a.shape, a.place, b, btTransform::getIdentity(), first.radius);
}

bool Sweep(const Solid& moving, Vector3 way, const Solid& still, float& part, Vector3& normal) {
    return SweepTo(moving, way, still, part, normal);
}

bool Sweep(const Solid& moving, Vector3 way, const Triangle& still, float& part, Vector3& normal) {
    return SweepTo(moving, way, still, part, normal);
}

}  // namespace platform
