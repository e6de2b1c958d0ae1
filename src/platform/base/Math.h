#pragma once

#include "platform/base/Vector.h"

namespace platform {

inline constexpr float DegreesPerRadian = 57.29578f;

/// Rounds half to even. NaN gives 0; values out of range saturate.
int RoundToInt(double value);
/// Truncates towards zero, with the same handling of NaN and range.
int TruncateToInt(double value);

float Clamp01(float value);
/// The factor is clamped to 0..1.
float Lerp(float from, float to, float factor);
Vector3 Lerp(Vector3 from, Vector3 to, float factor);
Color Lerp(Color from, Color to, float factor);
/// Returns exactly `to` once it is within `step`.
float MoveTowards(float from, float to, float step);
Vector2 MoveTowards(Vector2 from, Vector2 to, float step);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
/// Shortest signed difference in degrees, in (-180, 180].
float DeltaAngle(float from, float to);
/// MoveTowards for degrees, the short way round. The result is not wrapped.
float MoveTowardsAngle(float from, float to, float step);

float Length(Vector2 vector);
float Length(Vector3 vector);
float Distance(Vector3 a, Vector3 b);
/// A zero vector stays zero.
Vector2 Normalized(Vector2 vector);
Vector3 Normalized(Vector3 vector);
/// Degrees between two directions, 0 to 180.
float AngleBetween(Vector3 a, Vector3 b);

/// Euler angles in degrees, applied in the order z, x, y.
Quaternion FromEuler(Vector3 degrees);
/// Each angle in 0..360.
Vector3 ToEuler(Quaternion rotation);
Quaternion AngleAxis(float degrees, Vector3 axis);
/// Rotates +z onto `forward`. A zero direction gives the identity.
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
/// The shortest rotation that takes one direction to another.
Quaternion FromToRotation(Vector3 from, Vector3 to);
Quaternion NormalizedLerp(Quaternion from, Quaternion to, float factor);
Quaternion Slerp(Quaternion from, Quaternion to, float factor);
Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees);
float AngleBetween(Quaternion a, Quaternion b);
Quaternion Inverse(Quaternion rotation);

Matrix TransformMatrix(Vector3 position, Quaternion rotation, Vector3 scale);

struct Ray {
    Vector3 origin;
    Vector3 direction;  // unit length
    Vector3 At(float distance) const { return origin + direction * distance; }
};

struct Plane {
    Vector3 normal;
    float distance;  // points on the plane: dot(normal, point) + distance == 0
    static Plane Through(Vector3 point, Vector3 normal);
    float DistanceTo(Vector3 point) const;
    /// False for a parallel ray or a hit behind the origin.
    bool Raycast(const Ray& ray, float& at) const;
};

struct Box {
    Vector3 min{0, 0, 0};
    Vector3 max{0, 0, 0};
    static Box Around(Vector3 center, Vector3 size) { return {center - size * 0.5f, center + size * 0.5f}; }
    Vector3 Center() const { return (min + max) * 0.5f; }
    Vector3 Size() const { return max - min; }
    void Include(Vector3 point);
    bool Contains(Vector3 point) const;
    bool Overlaps(const Box& other) const;
    Vector3 ClosestPoint(Vector3 point) const;
    /// A ray that starts inside hits at 0.
    bool Raycast(const Ray& ray, float& at) const;
    /// As Raycast, but a ray that starts inside gets the negative distance to where its line enters.
    bool RaycastSigned(const Ray& ray, float& at) const;
    /// The axis-aligned bounds of the transformed box.
    Box Transformed(const Matrix& transform) const;
};

/// View frustum, for culling.
struct Frustum {
    Plane planes[6];
    explicit Frustum(const Matrix& viewProjection);
    bool Intersects(const Box& box) const;
};

}  // namespace platform
