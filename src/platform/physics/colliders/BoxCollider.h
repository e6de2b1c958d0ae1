#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

class BoxCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// In the space of its object, like the size.
    Vector3 Center() const { return _center; }
    Vector3 Size() const { return _size; }
    void SetBox(Vector3 center, Vector3 size);

 private:
    ConvexShape ComputeShape() const override;

    Vector3 _center{0, 0, 0};
    Vector3 _size{1, 1, 1};
};

}  // namespace platform
