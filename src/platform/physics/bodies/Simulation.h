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

/// The moving half of physics: keeps the library's bodies, joints and fixed things in step with the
/// components. Physics makes it with the first body of a world and calls it.
class Simulation {
 public:
    explicit Simulation(Physics& physics);
    ~Simulation();

    void Step(float delta);

    /// Takes over a collider without a body that came or moved.
    void SyncStatic(Collider& collider);
    void Remove(Collider& collider);

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    /// Its colliders or properties changed: it is made anew when it is needed.
    void Invalidate(RigidBody& body);
    btRigidBody* EnsureCreated(RigidBody& body);

    void Add(Joint& joint);
    void Remove(Joint& joint);
    void Invalidate(Joint& joint);

    /// Physics itself is moving objects: that is no news to it.
    bool IsWriting() const { return _writing; }

 private:
    struct Parts;

    void Create(RigidBody& body);
    void Create(Joint& joint);
    void ReadTransform(RigidBody& body);
    void WriteTransforms();

    Physics& _physics;
    std::unique_ptr<Parts> _parts;
    std::vector<RigidBody*> _bodies;
    std::vector<Joint*> _joints;
    bool _writing = false;
};

}  // namespace platform
