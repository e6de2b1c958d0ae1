/*
 * Builds a Bullet triangle BVH from a mesh and answers box and segment queries with candidate
 * triangles. Bullet reports each candidate through a callback into one buffer, which both query
 * methods clear and return by reference. Since Of hands the same instance to all users of a mesh,
 * a query by one of them overwrites the result another still refers to.
 */
#include "platform/physics/colliders/CollisionMesh.h"

#include "platform/physics/Bullet.h"
#include "platform/render/Mesh.h"

#include <unordered_map>

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

namespace platform {

struct CollisionMesh::Parts : btTriangleCallback {
    // Bullet keeps pointers into both vectors instead of copying them, so they must outlive this
    // object and never reallocate. Taking `points[0]` needs at least one point.
    Parts(const std::vector<Vector3>& points, const std::vector<uint32_t>& corners)
        : source(static_cast<int>(corners.size() / 3),
                 reinterpret_cast<int*>(const_cast<uint32_t*>(corners.data())), 3 * sizeof(uint32_t),
                 static_cast<int>(points.size()), const_cast<float*>(&points[0].x), sizeof(Vector3)),
          shape(&source, true) {}

    void processTriangle(btVector3* triangle, int, int) override {
        found.push_back({FromBullet(triangle[0]), FromBullet(triangle[1]), FromBullet(triangle[2])});
    }

    // Must be declared before `shape`, whose constructor reads it to build the tree.
    btTriangleIndexVertexArray source;
    btBvhTriangleMeshShape shape;
    std::vector<Triangle> found;
};

CollisionMesh::CollisionMesh(const Mesh& mesh) : _points(mesh.Data().positions), _bounds(mesh.Bounds()) {
    for (const auto& triangles : mesh.Data().triangles) {
        _corners.insert(_corners.end(), triangles.begin(), triangles.end());
    }
    if (!_corners.empty()) _parts = std::make_unique<Parts>(_points, _corners);
}

std::shared_ptr<const CollisionMesh> CollisionMesh::Of(const Mesh& mesh) {
    // Weak pointers let a collision mesh die with its last user.
    static std::unordered_map<int, std::weak_ptr<const CollisionMesh>> known;
    if (auto found = known[mesh.Id()].lock()) return found;
    // Also drops the empty entry that the lookup above has just inserted for an unknown id.
    std::erase_if(known, [](const auto& it) { return it.second.expired(); });
    auto made = std::make_shared<const CollisionMesh>(mesh);
    known[mesh.Id()] = made;
    return made;
}

// Defined here because deleting Parts needs its complete type.
CollisionMesh::~CollisionMesh() = default;

const std::vector<Triangle>& CollisionMesh::In(const Box& box) const {
    static const std::vector<Triangle> none;
    if (!_parts) return none;
    _parts->found.clear();
    _parts->shape.processAllTriangles(_parts.get(), ToBullet(box.min), ToBullet(box.max));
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
