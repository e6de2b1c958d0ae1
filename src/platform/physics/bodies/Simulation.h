#pragma once

#include <memory>
#include <vector>

class btRigidBody;
class btTransform;

namespace platform {

class Collider;
class Joint;
class Physics;
class RigidBody;

/// Keeps a Bullet dynamics world in sync with the RigidBody, Joint and Collider components. Physics creates
/// it with the first rigid body and steps it.
class Simulation {
 public:
    explicit Simulation(Physics& physics);
    ~Simulation();

    void Step(float delta);
    /// Moves the objects of the dynamic bodies to that fraction of the last step. A frame holds now one step
    /// and now two, so without the interpolation a fall would stutter.
    void WriteTransforms(float fraction);

    /// Adds or moves a collider that has no rigid body.
    void SyncStatic(Collider& collider);
    void Remove(Collider& collider);

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    /// Its colliders or properties changed: the Bullet body is recreated on demand.
    void Invalidate(RigidBody& body);
    btRigidBody* EnsureCreated(RigidBody& body);

    void Add(Joint& joint);
    void Remove(Joint& joint);
    void Invalidate(Joint& joint);

    /// True while it writes transforms back, so that OnMoved can ignore them.
    bool IsWriting() const { return _writing; }

 private:
    struct Parts;

    void Create(RigidBody& body);
    void Create(Joint& joint);
    void ReadTransform(RigidBody& body);

    Physics& _physics;
    std::unique_ptr<Parts> _parts;
    std::vector<RigidBody*> _bodies;
    std::vector<Joint*> _joints;
    bool _writing = false;
};

}  // namespace platform
