#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

class BoxCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// Centre and size are in local space.
    Vector3 Center() const { return _center; }
    Vector3 Size() const { return _size; }
    void SetBox(Vector3 center, Vector3 size);

 private:
    ConvexShape ComputeShape() const override;

    Vector3 _center{0, 0, 0};
    Vector3 _size{1, 1, 1};
};

}  // namespace platform
