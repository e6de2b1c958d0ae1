#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <memory>

class btRigidBody;

namespace platform {

class Simulation;

/// Bullet rigid body that moves its object. It owns the colliders on and below it that have no nearer body. A
/// kinematic body follows its object instead, and pushes others.
class RigidBody final : public Component {
 public:
    RigidBody();
    ~RigidBody() override;
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    float Mass() const { return _mass; }
    void SetMass(float mass);
    bool IsKinematic() const { return _kinematic; }
    void SetKinematic(bool kinematic);
    void SetGravity(bool gravity);

    // Units and radians per second; zero for a kinematic or disabled body.
    Vector3 Velocity() const;
    void SetVelocity(Vector3 velocity);
    Vector3 AngularVelocity() const;
    void SetAngularVelocity(Vector3 spin);
    /// Changes the velocity by impulse / mass, at once.
    void AddImpulse(Vector3 impulse);
    void AddAngularImpulse(Vector3 impulse);
    /// A sleeping body costs nothing until something wakes it.
    bool IsSleeping() const;

 private:
    friend class Joint;
    friend class Simulation;

    struct BulletBody;

    btRigidBody* DynamicBody();

    float _mass = 1;
    float _drag = 0.05f;
    float _angularDrag = 0.3f;
    bool _kinematic = false;
    bool _gravity = true;

    Simulation* _simulation = nullptr;
    std::unique_ptr<BulletBody> _bullet;  // created on demand
    bool _teleported = false;             // its object was moved from outside
    // Preserved while the Bullet body is recreated.
    Vector3 _savedVelocity{0, 0, 0};
    Vector3 _savedAngularVelocity{0, 0, 0};
};

}  // namespace platform
