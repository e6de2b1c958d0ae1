#pragma once

#include "platform/physics/colliders/Collider.h"

class btCollisionShape;

namespace platform {

class CollisionMesh;
class Mesh;

/// Ground, walls and other things that do not move much. Rays meet it on the front of its triangles, as it is
/// drawn; movers and bodies are stopped on both sides. It has no inside, so it is no good as a trigger, and
/// two meshes never touch. One that falls is as if wrapped in paper.
class MeshCollider final : public Collider {
 public:
    void Read(Fields& fields) override;

    /// Takes the shape that the mesh has now.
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

    /// What falls is hollow nowhere.
    std::unique_ptr<btCollisionShape> MakeConvexHull() const;
    std::vector<Triangle> TrianglesIn(const Box& box) const;

    std::shared_ptr<const CollisionMesh> _mesh;
    Matrix _toLocal{1};
};

}  // namespace platform
