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

/// What rays, movers, bodies and triggers meet. It stands where its object stands, at any moment: a question
/// asked right after a move, a switch or a destroy call already gets the new answer.
///
/// Components on its object hear OnTriggerEnter and OnTriggerExit when it meets a trigger or is one. Parts of
/// one figure (below the same mover or body) never meet each other. Switching either of the two off ends a
/// contact without an exit; switching it on reports what is inside again.
class Collider : public Component {
 public:
    Collider();
    ~Collider() override;
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    /// A trigger lets everything through and reports it.
    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool trigger);

    /// The box around it in the world, also while it is switched off.
    Box Bounds() const { return ComputeShape().Bounds(); }
    /// The point itself when it lies inside.
    virtual Vector3 ClosestPoint(Vector3 point) const { return ComputeShape().ClosestPoint(point); }
    /// Adds its surface in the world, as triangles with their fronts outside.
    virtual void AppendTriangles(std::vector<Triangle>& triangles) const {
        ComputeShape().AppendTriangles(triangles);
    }
    /// Where a ray meets this collider, whatever its layer, be it a trigger or not.
    bool Raycast(const Ray& ray, float distance, RaycastHit& hit);

 protected:
    /// To be called by a class that changed its form.
    void ShapeChanged();
    /// The scale of its object in the world.
    Vector3 WorldScale() const;

    /// Where it stands and what it looks like, from its object as it is now.
    virtual ConvexShape ComputeShape() const = 0;

    // Questions about the form that was taken over last; Physics sees to it that this is the present one.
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
    RigidBody* _body = nullptr;  // that carries it
    const SceneObject* _compoundRoot = nullptr;
    size_t _ancestry = 0;  // stands for the objects above it when the two were found
    std::vector<Collider*> _touching;
    uint32_t _number = 0;
    bool _moved = false;
    bool _contactsStale = false;
};

}  // namespace platform
