#pragma once

#include "platform/physics/colliders/ConvexShape.h"

#include <cstdint>
#include <memory>
#include <vector>

class btBvhTriangleMeshShape;

namespace platform {

class Mesh;

/// The triangles of a mesh, found by their places. Never changes.
class CollisionMesh {
 public:
    explicit CollisionMesh(const Mesh& mesh);
    ~CollisionMesh();
    CollisionMesh(const CollisionMesh&) = delete;

    /// The same one for all who ask with the same shape, as long as somebody keeps it.
    static std::shared_ptr<const CollisionMesh> Of(const Mesh& mesh);

    const std::vector<Vector3>& Points() const { return _points; }
    const Box& Bounds() const { return _bounds; }

    // Those that may touch a box or a line. The list is good until the next question.
    const std::vector<Triangle>& In(const Box& box) const;
    const std::vector<Triangle>& Along(Vector3 from, Vector3 to) const;

    /// None when there is no triangle.
    btBvhTriangleMeshShape* Shape() const;

 private:
    struct Parts;

    std::vector<Vector3> _points;
    std::vector<uint32_t> _corners;
    Box _bounds;
    std::unique_ptr<Parts> _parts;
};

}  // namespace platform
