#pragma once

#include "platform/physics/Solid.h"

#include <cstdint>
#include <memory>
#include <vector>

class btBvhTriangleMeshShape;

namespace platform {

/// Triangles that are found by place. Made once and shared by all colliders of the same shape; never changes.
class CollisionMesh {
 public:
    /// Three numbers of points make a triangle, clockwise seen from its front. A number without a point is an
    /// error.
    CollisionMesh(std::vector<Vector3> points, std::vector<uint32_t> corners);
    ~CollisionMesh();
    CollisionMesh(const CollisionMesh&) = delete;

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
