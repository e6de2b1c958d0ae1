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

/// The space in which the colliders of one world meet: `world.Single<Physics>()`. Answers questions about
/// rays and boxes at any moment; moves bodies and reports triggers in each fixed step.
class Physics {
 public:
    explicit Physics(World& world);
    ~Physics();

    /// The nearest collider that a ray meets within `distance`. What the ray starts in is not met, and a mesh
    /// is met on its front only.
    bool Raycast(const Ray& ray, float distance, RaycastHit& hit, LayerMask layers = AllLayers,
                 Triggers triggers = Triggers::Skip);
    /// Every collider on the way, the nearest first.
    std::vector<RaycastHit> RaycastAll(const Ray& ray, float distance, LayerMask layers = AllLayers,
                                       Triggers triggers = Triggers::Skip);
    /// Colliders whose boxes touch this one, in the order in which they were switched on.
    std::vector<Collider*> OverlapBox(const Box& box, LayerMask layers = AllLayers,
                                      Triggers triggers = Triggers::Skip);

    /// Whether colliders of two layers stop each other and set off triggers; at first all do.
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
    /// Finds the body that carries a collider, and the figure it is a part of.
    void Attach(Collider& collider);
    void Detach(Collider& collider);
    void InvalidateBody(Collider& collider);
    void AttachSubtree(const SceneObject& object);
    Simulation& GetSimulation();
    /// Takes over where the colliders that moved stand now.
    void Refresh();
    bool CanCollide(const Collider& a, const Collider& b) const;

    void Step();
    void UpdateContacts();

    std::array<LayerMask, 32> _collisionMatrix;
    std::unique_ptr<Tree> _tree;
    std::unique_ptr<Simulation> _simulation;  // none in a world without bodies
    std::vector<Collider*> _moved;
    std::vector<Collider*> _contactsStale;
    uint32_t _lastNumber = 0;
};

}  // namespace platform
