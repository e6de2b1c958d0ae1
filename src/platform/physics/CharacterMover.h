#pragma once

#include "platform/physics/colliders/Collider.h"

namespace platform {

/// Kinematic character controller: an upright capsule that slides along walls, climbs steps and slopes and
/// falls under gravity. It is also a collider for others.
class CharacterMover final : public Collider {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;

    float Radius() const { return _radius; }
    float Height() const { return _height; }
    void SetCapsule(Vector3 center, float radius, float height);

    /// Other movers then pass through it; triggers and queries still notice it.
    void SetPassable(bool passable) { _passable = passable; }
    bool IsPassable() const { return _passable; }
    bool Overlaps(const CharacterMover& other) const;

    /// Moves its object at `velocity` (units per second) for this frame. The y component is ignored.
    void Move(Vector3 velocity);

 private:
    struct MoveSolver;

    ConvexShape ComputeShape() const override;

    // Lengths are in local space; the slope limit is in degrees.
    Vector3 _center{0, 1, 0};
    float _radius = 0.3f;
    float _height = 2;
    float _stepHeight = 0.3f;
    float _slopeLimit = 45;

    bool _passable = false;
    float _fallSpeed = 0;
    bool _grounded = false;
};

}  // namespace platform
