#pragma once

#include "platform/physics/colliders/ConvexShape.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

struct btDbvtNode;

namespace platform {

class Physics;
class RigidBody;
struct RaycastHit;

/// Base of all colliders. Queries see a move, a toggle or a destroy call immediately.
///
/// Components on its object get OnTriggerEnter and OnTriggerExit when it is or meets a trigger. Colliders
/// under the same mover or rigid body never collide with each other. Disabling either side ends a contact
/// without OnTriggerExit; re-enabling it calls OnTriggerEnter for each current overlap.
class Collider : public Component {
 public:
    Collider();
    ~Collider() override;
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    /// A trigger reports overlaps and blocks nothing.
    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool trigger);

    /// World-space bounds; valid while disabled too.
    Box Bounds() const { return ComputeShape().Bounds(); }
    /// The point itself when it lies inside.
    virtual Vector3 ClosestPoint(Vector3 point) const { return ComputeShape().ClosestPoint(point); }
    /// Appends its surface as world-space triangles facing outwards.
    virtual void AppendTriangles(std::vector<Triangle>& triangles) const {
        ComputeShape().AppendTriangles(triangles);
    }
    /// Raycast against this collider alone, regardless of layer and trigger flag.
    bool Raycast(const Ray& ray, float distance, RaycastHit& hit);

 protected:
    /// Subclasses call it after changing their dimensions.
    void ShapeChanged();
    Vector3 WorldScale() const;

    /// The world-space shape for the object's current transform.
    virtual ConvexShape ComputeShape() const = 0;

    // Narrowphase queries on the cached shape, which Physics refreshes beforehand.
    virtual void UpdateShape() { _shape = ComputeShape(); }
    virtual bool RaycastShape(const Ray& ray, float distance, float& at, Vector3& normal) const {
        return _shape.Raycast(ray, distance, at, normal);
    }
    virtual Separation SeparationFrom(const ConvexShape& other) const {
        return SeparationBetween(other, _shape);
    }
    virtual bool SweepTest(const ConvexShape& moving, Vector3 motion, float& fraction,
                           Vector3& normal) const {
        return Sweep(moving, motion, _shape, fraction, normal);
    }
    virtual bool IsMesh() const { return false; }

 private:
    friend class Physics;
    friend class Simulation;
    friend class CharacterMover;

    bool Touches(const Collider& other) const;

    bool _trigger = false;

    // Kept by Physics while the collider is running.
    Physics* _physics = nullptr;
    btDbvtNode* _leaf = nullptr;
    ConvexShape _shape;
    RigidBody* _body = nullptr;  // the rigid body it is attached to
    const SceneObject* _compoundRoot = nullptr;
    size_t _ancestry = 0;  // hash of its ancestors, to detect reparenting
    std::vector<Collider*> _touching;
    uint32_t _number = 0;
    bool _moved = false;
    bool _contactsStale = false;
};

}  // namespace platform
