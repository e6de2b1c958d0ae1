/*
 * Vector, rotation and intersection helpers on top of glm, with angles in degrees at the
 * interface. The functions build on a few guarded basics: `Clamp01` limits blend factors,
 * `Normalized` turns tiny vectors into zero, and `TruncateToInt` handles values that no int can
 * hold. Rotations are expected to be unit quaternions, where q and -q mean the same rotation.
 * Boxes are axis-aligned, and planes have normals that point to their positive side.
 */
#include "platform/base/Math.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_access.hpp>
#include <glm/gtc/quaternion.hpp>

namespace platform {

// With the default rounding mode 2.5 gives 2 and 3.5 gives 4.
int RoundToInt(double value) { return TruncateToInt(std::nearbyint(value)); }

int TruncateToInt(double value) {
    // Converting NaN or an out-of-range value to int is undefined, so these cases are handled
    // before the cast.
    if (std::isnan(value)) return 0;
    if (value >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (value <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(value);
}

// NaN fails the comparison and gives 0.
float Clamp01(float value) { return value > 0 ? std::min(value, 1.0f) : 0.0f; }

float Lerp(float from, float to, float factor) { return from + (to - from) * Clamp01(factor); }
Vector3 Lerp(Vector3 from, Vector3 to, float factor) { return from + (to - from) * Clamp01(factor); }

Color Lerp(Color from, Color to, float factor) {
    return {Lerp(from.r, to.r, factor), Lerp(from.g, to.g, factor), Lerp(from.b, to.b, factor),
            Lerp(from.a, to.a, factor)};
}

float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

Vector2 MoveTowards(Vector2 from, Vector2 to, float step) {
    const float distance = Length(to - from);
    // The test for 0 matters for a negative step, which would otherwise divide by zero.
    return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float step) {
    const float distance = Length(to - from);
    return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
}

float DeltaAngle(float from, float to) {
    // Wraps the difference into 0..360 first. From 350 to 10 it is -340, which becomes 20; from 10
    // to 350 it is 340, which the next line turns into -20.
    const float delta = to - from - std::floor((to - from) / 360) * 360;
    return delta > 180 ? delta - 360 : delta;
}

float MoveTowardsAngle(float from, float to, float step) {
    const float delta = DeltaAngle(from, to);
    // From 350 to 10 with a step of 15 this gives 365; with a step of 30 it gives 10.
    return std::abs(delta) <= step ? to : from + std::copysign(step, delta);
}

float Length(Vector2 vector) { return glm::length(vector); }
float Length(Vector3 vector) { return glm::length(vector); }
float Distance(Vector3 a, Vector3 b) { return glm::length(a - b); }

Vector2 Normalized(Vector2 vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vector2(0, 0);
}

Vector3 Normalized(Vector3 vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vector3(0, 0, 0);
}

float AngleBetween(Vector3 a, Vector3 b) {
    // Rounding can push the dot product slightly past 1, where acos gives NaN. If either vector is
    // zero the result is 90.
    return std::acos(std::clamp(glm::dot(Normalized(a), Normalized(b)), -1.0f, 1.0f)) * DegreesPerRadian;
}

Quaternion AngleAxis(float degrees, Vector3 axis) {
    // A quaternion holds the sine and cosine of half the angle: 90 degrees about y gives w = y =
    // 0.707.
    const float half = degrees / DegreesPerRadian / 2;
    const Vector3 part = Normalized(axis) * std::sin(half);
    return {std::cos(half), part.x, part.y, part.z};
}

Quaternion FromEuler(Vector3 degrees) {
    // The rightmost factor acts on a vector first.
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) *
           AngleAxis(degrees.z, {0, 0, 1});
}

Vector3 ToEuler(Quaternion q) {
    // The sine of the x angle, for the rotation order of `FromEuler`.
    const float sinX = 2 * (q.w * q.x - q.y * q.z);
    Vector3 angles;
    if (std::abs(sinX) > 0.99999f) {  // gimbal lock
        // With x at 90 or -90 degrees, y and z turn about the same axis, so y takes the whole turn
        // and z is 0.
        angles = {std::copysign(90.0f, sinX), 2 * std::atan2(q.y, q.w) * DegreesPerRadian, 0};
    } else {
        angles.x = std::asin(sinX) * DegreesPerRadian;
        angles.y =
            std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)) * DegreesPerRadian;
        angles.z =
            std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)) * DegreesPerRadian;
    }
    for (int i = 0; i < 3; ++i) {
        // Wraps into 0..360 without 360 itself: -90 becomes 270.
        angles[i] = std::fmod(angles[i], 360.0f);
        if (angles[i] < 0) angles[i] += 360;
        if (angles[i] >= 360) angles[i] = 0;  // a tiny negative angle rounds up to a full turn
    }
    return angles;
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = Normalized(forward);
    if (z == Vector3(0, 0, 0)) return NoRotation;
    Vector3 x = Normalized(glm::cross(up, z));
    // `up` is zero or parallel to `forward` here. Looking straight up or down, the substitute
    // gives x = (1, 0, 0) in both cases.
    if (x == Vector3(0, 0, 0)) x = Normalized(glm::cross(Vector3(0, 0, z.y > 0 ? -1 : 1), z));
    return Quaternion(glm::mat3(x, glm::cross(z, x), z));
}

Quaternion FromToRotation(Vector3 from, Vector3 to) {
    from = Normalized(from);
    to = Normalized(to);
    const float cosine = glm::dot(from, to);
    // Near 180 degrees both the cross product and 1 + cosine approach zero, leaving no usable
    // axis.
    if (cosine < -0.9999f) {  // opposite directions: any perpendicular axis will do
        // Picks a coordinate axis that is not close to `from`, so the cross product can't vanish.
        const Vector3 across = std::abs(from.x) < 0.7f ? Vector3(1, 0, 0) : Vector3(0, 1, 0);
        return AngleAxis(180, Normalized(glm::cross(from, across)));
    }
    const Vector3 axis = glm::cross(from, to);
    // Normalizing halves the angle without trigonometry: at 90 degrees, w and the axis part both
    // have length 1 and become 0.707.
    return glm::normalize(Quaternion(1 + cosine, axis.x, axis.y, axis.z));
}

Quaternion NormalizedLerp(Quaternion from, Quaternion to, float factor) {
    const float t = Clamp01(factor);
    // Flips `to` if needed, so that the blend takes the short way round.
    const float sign = glm::dot(from, to) < 0 ? -1.0f : 1.0f;
    return glm::normalize(from * (1 - t) + to * (t * sign));
}

// The conjugate equals the inverse only for a unit quaternion.
Quaternion Inverse(Quaternion rotation) { return glm::conjugate(rotation); }

Quaternion Slerp(Quaternion from, Quaternion to, float factor) {
    return glm::slerp(from, to, Clamp01(factor));
}

float AngleBetween(Quaternion a, Quaternion b) {
    // The absolute value treats q and -q as equal, which keeps the result within 0 to 180.
    return 2 * std::acos(std::min(std::abs(glm::dot(a, b)), 1.0f)) * DegreesPerRadian;
}

Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees) {
    const float angle = AngleBetween(from, to);
    // With 90 degrees to go and a limit of 30, the factor is 1/3.
    return angle <= degrees || angle == 0 ? to : Slerp(from, to, degrees / angle);
}

Matrix TransformMatrix(Vector3 position, Quaternion rotation, Vector3 scale) {
    const glm::mat3 turn(rotation);
    // The columns are the scaled, rotated axes and the position, so a point is scaled, then
    // rotated, then moved.
    return {Vector4(turn[0] * scale.x, 0), Vector4(turn[1] * scale.y, 0), Vector4(turn[2] * scale.z, 0),
            Vector4(position, 1)};
}

Plane Plane::Through(Vector3 point, Vector3 normal) {
    const Vector3 n = Normalized(normal);
    // For normal (0, 1, 0) through (0, 3, 0) the offset is -3, so (0, 5, 0) lies at distance 2.
    return {n, -glm::dot(n, point)};
}

float Plane::DistanceTo(Vector3 point) const { return glm::dot(normal, point) + distance; }

bool Plane::Raycast(const Ray& ray, float& at) const {
    const float slope = glm::dot(ray.direction, normal);
    if (std::abs(slope) < 1e-6f) return false;
    // Written even when the hit is behind the origin and the result is false.
    at = -DistanceTo(ray.origin) / slope;
    return at >= 0;
}

void Box::Include(Vector3 point) {
    // Only ever grows the box. A default box is the point at the origin, which therefore stays
    // included.
    min = glm::min(min, point);
    max = glm::max(max, point);
}

// Clamping leaves a point unchanged only if it is inside or on the surface.
bool Box::Contains(Vector3 point) const { return ClosestPoint(point) == point; }

bool Box::Overlaps(const Box& other) const {
    return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y &&
           min.z <= other.max.z && max.z >= other.min.z;
}

Vector3 Box::ClosestPoint(Vector3 point) const { return glm::clamp(point, min, max); }

bool Box::Raycast(const Ray& ray, float& at) const {
    if (!RaycastSigned(ray, at)) return false;
    at = std::max(at, 0.0f);
    return true;
}

// Intersects the ranges in which the ray is between each pair of faces. On an axis where the box
// spans 0 to 1, a ray from -2 in direction 1 is inside from 2 to 3; from 0.5 it is inside from
// -0.5.
bool Box::RaycastSigned(const Ray& ray, float& at) const {
    float enter = std::numeric_limits<float>::lowest();
    float leave = std::numeric_limits<float>::max();
    for (int i = 0; i < 3; ++i) {
        // A ray parallel to these faces never crosses them, so it either misses or leaves the
        // range as it is.
        if (ray.direction[i] == 0) {
            if (ray.origin[i] < min[i] || ray.origin[i] > max[i]) return false;
            continue;
        }
        float near = (min[i] - ray.origin[i]) / ray.direction[i];
        float far = (max[i] - ray.origin[i]) / ray.direction[i];
        // A negative direction meets the max face first.
        if (near > far) std::swap(near, far);
        enter = std::max(enter, near);
        leave = std::min(leave, far);
    }
    at = enter;
    // The ranges must overlap and must not end behind the origin.
    return enter <= leave && leave >= 0;
}

Box Box::Transformed(const Matrix& transform) const {
    const Vector3 half = Size() * 0.5f;
    const Vector3 center = transform * Vector4(Center(), 1);
    Vector3 reach(0, 0, 0);
    // Adds up how far each half edge reaches along the world axes. A square with half size 1,
    // turned by 45 degrees, reaches 0.707 + 0.707 = 1.414.
    for (int i = 0; i < 3; ++i) reach += glm::abs(Vector3(transform[i])) * half[i];
    return {center - reach, center + reach};
}

Frustum::Frustum(const Matrix& viewProjection) {
    const Vector4 w = glm::row(viewProjection, 3);
    for (int i = 0; i < 6; ++i) {
        const Vector4 side = glm::row(viewProjection, i / 2);
        // A point is inside if its clip coordinates lie between -w and w. Even planes test the
        // lower bound and odd ones the upper, in the order x, y, z.
        const Vector4 plane = i % 2 == 0 ? w + side : w - side;
        // Scales each plane to a unit normal, so `DistanceTo` gives real distances.
        const float length = glm::length(Vector3(plane));
        planes[i] = {Vector3(plane) / length, plane.w / length};
    }
}

bool Frustum::Intersects(const Box& box) const {
    for (const Plane& plane : planes) {
        // The corner farthest along the normal; if even this one is behind the plane, the whole
        // box is.
        const Vector3 farthest(plane.normal.x > 0 ? box.max.x : box.min.x,
                               plane.normal.y > 0 ? box.max.y : box.min.y,
                               plane.normal.z > 0 ? box.max.z : box.min.z);
        if (plane.DistanceTo(farthest) < 0) return false;
    }
    // No single plane excludes the box; near a corner of the frustum this can also hold for a box
    // just outside.
    return true;
}

}  // namespace platform
