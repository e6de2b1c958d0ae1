#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

/// The long axis of a capsule.
enum class Axis { X, Y, Z };

class CapsuleCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// In local space; the height includes both caps.
    Vector3 Center() const { return _center; }
    float Radius() const { return _radius; }
    float Height() const { return _height; }
    void SetRadius(float radius);
    void SetCapsule(Vector3 center, float radius, float height, Axis axis = Axis::Y);

 private:
    ConvexShape ComputeShape() const override;

    Vector3 _center{0, 0, 0};
    float _radius = 0.5f;
    float _height = 2;
    Axis _axis = Axis::Y;
};

}  // namespace platform
