#pragma once

#include "platform/physics/colliders/Collider.h"

class btCollisionShape;

namespace platform {

class CollisionMesh;
class Mesh;

/// Triangle mesh collider for mostly static geometry. Raycasts hit front faces only; movers and bodies
/// collide with both sides. It has no volume, so it makes a poor trigger, and two meshes never collide. On a
/// rigid body its convex hull is used.
class MeshCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// Takes a snapshot of the mesh.
    void SetMesh(const Mesh& mesh);

    /// On the surface; a mesh has no inside.
    Vector3 ClosestPoint(Vector3 point) const override;
    void AppendTriangles(std::vector<Triangle>& triangles) const override;

 private:
    friend class Simulation;

    ConvexShape ComputeShape() const override;
    void UpdateShape() override;
    bool RaycastShape(const Ray& ray, float distance, float& at, Vector3& normal) const override;
    Separation SeparationFrom(const ConvexShape& other) const override;
    bool SweepTest(const ConvexShape& moving, Vector3 motion, float& fraction,
                   Vector3& normal) const override;
    bool IsMesh() const override { return true; }

    std::unique_ptr<btCollisionShape> MakeConvexHull() const;
    std::vector<Triangle> TrianglesIn(const Box& box) const;

    std::shared_ptr<const CollisionMesh> _mesh;
    Matrix _toLocal{1};
};

}  // namespace platform
