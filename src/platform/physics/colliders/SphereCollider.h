#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

/// Under non-uniform scale the largest axis counts.
class SphereCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// Radius and centre are in local space.
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    Vector3 Center() const { return _center; }

 private:
    ConvexShape ComputeShape() const override;

    Vector3 _center{0, 0, 0};
    float _radius = 0.5f;
};

}  // namespace platform
