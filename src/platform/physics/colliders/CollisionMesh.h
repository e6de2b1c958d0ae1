#pragma once

#include "platform/physics/colliders/ConvexShape.h"

#include <cstdint>
#include <memory>
#include <vector>

class btBvhTriangleMeshShape;

namespace platform {

class Mesh;

/// Immutable triangle BVH of a mesh.
class CollisionMesh {
 public:
    explicit CollisionMesh(const Mesh& mesh);
    ~CollisionMesh();
    CollisionMesh(const CollisionMesh&) = delete;

    /// Shared between all users of the same mesh.
    static std::shared_ptr<const CollisionMesh> Of(const Mesh& mesh);

    const std::vector<Vector3>& Points() const { return _points; }
    const Box& Bounds() const { return _bounds; }

    // Candidate triangles for a box or a segment; valid until the next query.
    const std::vector<Triangle>& In(const Box& box) const;
    const std::vector<Triangle>& Along(Vector3 from, Vector3 to) const;

    /// Null for an empty mesh.
    btBvhTriangleMeshShape* Shape() const;

 private:
    struct Parts;

    std::vector<Vector3> _points;
    std::vector<uint32_t> _corners;
    Box _bounds;
    std::unique_ptr<Parts> _parts;
};

}  // namespace platform
