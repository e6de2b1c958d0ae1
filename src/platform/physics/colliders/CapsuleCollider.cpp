/*
 * Describes a capsule in local space and derives its world-space form, a segment along the chosen
 * axis inflated by the scaled radius.
 */
#include "platform/physics/colliders/CapsuleCollider.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

#include <glm/gtc/quaternion.hpp>

namespace platform {

void CapsuleCollider::Read(Fields& fields) {
    Collider::Read(fields);
    fields.Get("center", _center);
    fields.Get("radius", _radius);
    fields.Get("height", _height);
    fields.Choice("axis", _axis, {"x", "y", "z"});
}

void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}

void CapsuleCollider::SetCapsule(Vector3 center, float radius, float height, Axis axis) {
    _center = center;
    _radius = radius;
    _height = height;
    _axis = axis;
    ShapeChanged();
}

ConvexShape CapsuleCollider::ComputeShape() const {
    const int along = static_cast<int>(_axis);
    const Vector3 scale = WorldScale();
    // The larger of the two scales across the axis applies all round, so the cross-section stays
    // circular.
    const float radius = _radius * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
    // Taking the columns in cyclic order keeps the axes right-handed: X gives z, x, y.
    const glm::mat3 turn = glm::mat3_cast(Object()->Rotation());
    // A ConvexShape's capsule runs along its y axis.
    const glm::mat3 axes(turn[(along + 2) % 3], turn[along], turn[(along + 1) % 3]);
    // Height 2 and radius 0.5 at scale 1 leave a half segment of 0.5. A height below the diameter
    // clamps to 0, which is a sphere.
    return {Object()->ToWorld(_center),
            axes,
            {0, std::max(_height * scale[along] / 2 - radius, 0.0f), 0},
            radius};
}

}  // namespace platform
