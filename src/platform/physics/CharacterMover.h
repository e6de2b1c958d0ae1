#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

/// Walks an object through the colliders: an upright capsule that slides along walls, climbs steps and gentle
/// slopes and falls where there is no ground. It is a collider itself, so others walk around it.
class CharacterMover final : public Collider {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;

    float Radius() const { return _radius; }
    float Height() const { return _height; }
    void SetCapsule(Vector3 center, float radius, float height);

    /// Goes at this velocity (units per second) for the length of the present frame. Its own height does not
    /// count: the mover falls by itself. Where it got to is the new position of its object.
    void Move(Vector3 velocity);

 private:
    struct MoveSolver;

    ConvexShape ComputeShape() const override;

    // All in the space of the object, except the angle.
    Vector3 _center{0, 1, 0};
    float _radius = 0.3f;
    float _height = 2;
    float _stepHeight = 0.3f;
    float _slopeLimit = 45;

    float _fallSpeed = 0;
    bool _grounded = false;
};

}  // namespace platform
