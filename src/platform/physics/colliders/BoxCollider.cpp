/*
 * Turns a local centre and size into an oriented world-space box with radius 0, recomputed on
 * demand from the object's transform.
 */
#include "platform/physics/colliders/BoxCollider.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <glm/gtc/quaternion.hpp>

namespace platform {

void BoxCollider::Read(Fields& fields) {
    Collider::Read(fields);
    fields.Get("center", _center);
    fields.Get("size", _size);
}

void BoxCollider::SetBox(Vector3 center, Vector3 size) {
    _center = center;
    _size = size;
    ShapeChanged();
}

// A size of (2, -4, 1) at scale 1 gives half extents (1, 2, 0.5).
ConvexShape BoxCollider::ComputeShape() const {
    return {Object()->ToWorld(_center), glm::mat3_cast(Object()->Rotation()),
            glm::abs(_size) * 0.5f * WorldScale()};
}

}  // namespace platform
