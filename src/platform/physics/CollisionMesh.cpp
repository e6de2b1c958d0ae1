/*
 * Finds the triangles of a mesh near a box or along a line through Bullet's bounding volume tree.
 * The constructor checks the corners before the tree is built over the mesh's own arrays. Both
 * queries fill one shared list, so a returned reference holds its triangles only until the next
 * query on the same mesh.
 */
#include "platform/physics/CollisionMesh.h"

#include "platform/physics/Bullet.h"

#include <stdexcept>
#include <string>

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

namespace platform {

// Bullet reads the points and corners in place, so both vectors must outlive this and stay
// unchanged. The source is declared before the shape, which is built from its address.
struct CollisionMesh::Parts : btTriangleCallback {
    Parts(const std::vector<Vector3>& points, const std::vector<uint32_t>& corners)
        : source(static_cast<int>(corners.size() / 3),
                 reinterpret_cast<int*>(const_cast<uint32_t*>(corners.data())), 3 * sizeof(uint32_t),
                 static_cast<int>(points.size()), const_cast<float*>(&points[0].x), sizeof(Vector3)),
          shape(&source, true) {}

    void processTriangle(btVector3* triangle, int, int) override {
        found.push_back({FromBullet(triangle[0]), FromBullet(triangle[1]), FromBullet(triangle[2])});
    }

    btTriangleIndexVertexArray source;
    btBvhTriangleMeshShape shape;
    std::vector<Triangle> found;
};

CollisionMesh::CollisionMesh(std::vector<Vector3> points, std::vector<uint32_t> corners)
    : _points(std::move(points)), _corners(std::move(corners)) {
    if (_corners.size() % 3 != 0)
        throw std::invalid_argument("a collision mesh needs three corners for each triangle");
    for (const uint32_t corner : _corners) {
        // Bullet would read past the points otherwise.
        if (corner >= _points.size()) {
            throw std::invalid_argument("a collision mesh has no point " + std::to_string(corner));
        }
    }
    // Starting at the first point keeps the origin out of the bounds of a mesh that lies
    // elsewhere.
    if (!_points.empty()) _bounds = {_points[0], _points[0]};
    for (const Vector3& point : _points) _bounds.Include(point);
    // Without triangles there is no tree: queries return an empty list and Shape gives null.
    if (!_corners.empty()) _parts = std::make_unique<Parts>(_points, _corners);
}

CollisionMesh::~CollisionMesh() = default;

const std::vector<Triangle>& CollisionMesh::In(const Box& box) const {
    static const std::vector<Triangle> none;
    if (!_parts) return none;
    _parts->found.clear();
    // Bullet selects by bounding boxes, so a triangle may be reported that does not touch the box
    // itself.
    _parts->shape.processAllTriangles(_parts.get(), ToBullet(box.low), ToBullet(box.high));
    return _parts->found;
}

const std::vector<Triangle>& CollisionMesh::Along(Vector3 from, Vector3 to) const {
    static const std::vector<Triangle> none;
    if (!_parts) return none;
    _parts->found.clear();
    _parts->shape.performRaycast(_parts.get(), ToBullet(from), ToBullet(to));
    return _parts->found;
}

btBvhTriangleMeshShape* CollisionMesh::Shape() const { return _parts ? &_parts->shape : nullptr; }

}  // namespace platform
