#pragma once

#include "platform/base/Math.h"
#include "platform/physics/RaycastHit.h"

#include <array>
#include <memory>
#include <vector>

namespace platform {

class Component;
class SceneObject;
class Simulation;
class World;

/// The physics scene of one world: `world.Single<Physics>()`. Raycasts and overlap queries are up to date at
/// any time; rigid bodies and trigger callbacks advance in the fixed step.
class Physics {
 public:
    explicit Physics(World& world);
    ~Physics();

    /// The nearest hit within `distance`. Ignores colliders that contain the origin, and back faces of
    /// meshes.
    bool Raycast(const Ray& ray, float distance, RaycastHit& hit, LayerMask layers = AllLayers,
                 Triggers triggers = Triggers::Skip);
    /// All hits, nearest first.
    std::vector<RaycastHit> RaycastAll(const Ray& ray, float distance, LayerMask layers = AllLayers,
                                       Triggers triggers = Triggers::Skip);
    /// Colliders whose bounds overlap the box, in order of enabling.
    std::vector<Collider*> OverlapBox(const Box& box, LayerMask layers = AllLayers,
                                      Triggers triggers = Triggers::Skip);

    /// The layer collision matrix, for contacts and triggers. By default all layers collide.
    bool DoLayersCollide(int a, int b) const { return _collisionMatrix[a] & 1u << b; }
    void SetLayersCollide(int a, int b, bool touch);

 private:
    friend class CharacterMover;
    friend class Collider;
    friend class Joint;
    friend class RigidBody;
    friend class Simulation;
    friend struct CollisionFilter;

    struct Tree;

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void MarkMoved(Collider& collider);
    /// Attaches a collider to its nearest rigid body and finds its compound root.
    void Attach(Collider& collider);
    void Detach(Collider& collider);
    void InvalidateBody(Collider& collider);
    void AttachSubtree(const SceneObject& object);
    Simulation& GetSimulation();
    /// Updates the shapes and broadphase entries of moved colliders.
    void Refresh();
    bool CanCollide(const Collider& a, const Collider& b) const;

    void Step();
    void UpdateContacts();

    std::array<LayerMask, 32> _collisionMatrix;
    std::unique_ptr<Tree> _tree;
    std::unique_ptr<Simulation> _simulation;  // null until the first rigid body
    std::vector<Collider*> _moved;
    std::vector<Collider*> _contactsStale;
    uint32_t _lastNumber = 0;
};

}  // namespace platform
