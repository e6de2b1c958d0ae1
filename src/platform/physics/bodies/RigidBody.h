#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <memory>

class btRigidBody;

namespace platform {

class Simulation;

/// Lets physics move its object, with the colliders on it and below it (as far as they have no nearer body).
/// A kinematic body does not fall or yield: its object moves it, and it pushes others.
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
    bool UsesGravity() const { return _gravity; }
    void SetGravity(bool gravity);

    // Units and radians per second; only a running body that is not kinematic has them.
    Vector3 Velocity() const;
    void SetVelocity(Vector3 velocity);
    Vector3 AngularVelocity() const;
    void SetAngularVelocity(Vector3 spin);
    /// Changes the velocity by impulse / mass, at once.
    void AddImpulse(Vector3 impulse);
    void AddAngularImpulse(Vector3 impulse);
    /// It lies still and costs nothing until something touches it.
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
    std::unique_ptr<BulletBody> _bullet;  // the library's body; none until it is needed
    bool _teleported = false;             // its object was moved by others
    // Handed on when the library's body is made anew.
    Vector3 _savedVelocity{0, 0, 0};
    Vector3 _savedAngularVelocity{0, 0, 0};
};

}  // namespace platform
