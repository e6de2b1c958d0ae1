/*
 * Turns a local centre and radius into a ball in world space, and reports a new radius with
 * ShapeChanged.
 */
#include "platform/physics/colliders/SphereCollider.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <glm/gtx/component_wise.hpp>

namespace platform {

void SphereCollider::Read(Fields& fields) {
    Collider::Read(fields);
    fields.Get("center", _center);
    fields.Get("radius", _radius);
}

void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}

ConvexShape SphereCollider::ComputeShape() const {
    // Radius 0.5 under world scale (1, 3, 2) gives 1.5.
    return {Object()->ToWorld(_center), glm::mat3(1), {0, 0, 0}, _radius * glm::compMax(WorldScale())};
}

}  // namespace platform
