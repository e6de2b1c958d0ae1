/*
 * Collides a triangle mesh with rays and convex shapes. The cached shape of the base class is only
 * the mesh's oriented bounding box; the overridden queries go down to the triangles. They move the
 * query into local space, fetch candidates from the shared CollisionMesh and keep the nearest
 * result. Raycasts test in local space with the matrix cached by UpdateShape, while the other
 * queries bring the candidates into world space first.
 */
#include "platform/physics/colliders/MeshCollider.h"

#include "platform/physics/Bullet.h"
#include "platform/physics/colliders/CollisionMesh.h"
#include "platform/render/models/Model.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <cmath>
#include <limits>

#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

namespace platform {
namespace {

// Stands for "no triangle nearby". Its positive distance makes overlap tests fail.
constexpr Separation FarAway{std::numeric_limits<float>::max(), {0, 1, 0}};

/// Front faces only. The direction need not be normalised.
bool RaycastTriangle(const Ray& ray, const Triangle& triangle, float& at, Vector3& normal) {
    const Vector3 first = triangle[1] - triangle[0];
    const Vector3 second = triangle[2] - triangle[0];
    normal = glm::cross(first, second);
    const float facing = -glm::dot(ray.direction, normal);
    if (facing <= 0) return false;
    const Vector3 from = ray.origin - triangle[0];
    const Vector3 moment = glm::cross(from, ray.direction);
    // `u` and `v` stay multiplied by `facing`, so they are compared with it instead of 1. For
    // corners (0,0,0), (1,0,0), (0,1,0) and a ray from (0.25, 0.25, 2) along -z, `facing` is 1,
    // both are 0.25 and `at` is 2.
    const float u = glm::dot(second, moment);
    const float v = -glm::dot(first, moment);
    if (u < 0 || v < 0 || u + v > facing) return false;
    at = glm::dot(from, normal) / facing;
    return true;
}

}  // namespace

void MeshCollider::Read(Fields& fields) {
    Collider::Read(fields);
    MeshPtr mesh;
    fields.Get("mesh", mesh);
    // Without a mesh in the fields the current one stays.
    if (mesh) _mesh = CollisionMesh::Of(*mesh);
}

void MeshCollider::SetMesh(const Mesh& mesh) {
    _mesh = CollisionMesh::Of(mesh);
    ShapeChanged();
}

ConvexShape MeshCollider::ComputeShape() const {
    const Box bounds = _mesh ? _mesh->Bounds() : Box{};
    return {Object()->ToWorld(bounds.Center()), glm::mat3_cast(Object()->Rotation()),
            bounds.Size() * 0.5f * WorldScale()};
}

void MeshCollider::UpdateShape() {
    Collider::UpdateShape();
    _toLocal = glm::inverse(Object()->WorldMatrix());
}

bool MeshCollider::RaycastShape(const Ray& ray, float distance, float& at, Vector3& normal) const {
    if (!_mesh) return false;
    // The local direction is deliberately not normalised, so that `at` and `distance` mean the
    // same in both spaces. At scale 2 a unit direction becomes 0.5 long and still covers 10 world
    // units at parameter 10.
    const Ray local{_toLocal * Vector4(ray.origin, 1), _toLocal * Vector4(ray.direction, 0)};
    // Bullet casts a segment, which loses precision when its ends are far from the mesh: clip it to the
    // bounds.
    float enter = 0;
    if (!_mesh->Bounds().Raycast(local, enter) || enter > distance) return false;
    // No ray stays inside the bounds for longer than their diagonal. A diagonal of 3 and a
    // direction 0.5 long add 6.
    const float leave = std::min(distance, enter + Length(_mesh->Bounds().Size()) / Length(local.direction));
    // Start a little early: rounding could put the start behind a triangle that lies in a face of the bounds.
    constexpr float Margin = 0.05f;
    enter = std::max(enter - Margin, 0.0f);
    const Ray near{local.At(enter), local.direction};
    at = std::numeric_limits<float>::max();
    for (const Triangle& triangle : _mesh->Along(near.origin, local.At(leave))) {
        float here = 0;
        Vector3 side;
        // Candidates come in no order of distance, so all are tested. `here` counts from the
        // clipped start, hence the added `enter`.
        if (!RaycastTriangle(near, triangle, here, side) || here < 0 || enter + here >= at) continue;
        at = enter + here;
        normal = side;
    }
    if (at > distance) return false;
    // Normals need the inverse transpose, or uneven scale would tilt them: scale (2, 1, 1) turns
    // the direction (1, 1, 0) into (0.5, 1, 0) before normalising.
    normal = Normalized(glm::transpose(glm::mat3(_toLocal)) * glm::normalize(normal));
    return true;
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeConvexHull() const {
    auto hull = std::make_unique<btConvexHullShape>();
    if (!_mesh) return hull;
    for (const Vector3& point : _mesh->Points()) {
        // Points are relative to the centre and axes of ComputeShape, with the scale baked in.
        // Passing false delays the bounds until all points are in.
        hull->addPoint(ToBullet((Object()->ToWorld(point) - ComputeShape().center) * ComputeShape().axes),
                       false);
    }
    hull->recalcLocalAabb();
    return hull;
}

std::vector<Triangle> MeshCollider::TrianglesIn(const Box& box) const {
    std::vector<Triangle> found;
    if (!_mesh) return found;
    // Inverts the current matrix because `_toLocal` is only as recent as the last UpdateShape. The
    // result is copied, so moving the corners to world space leaves the shared buffer alone.
    found = _mesh->In(box.Transformed(glm::inverse(Object()->WorldMatrix())));
    for (Triangle& triangle : found) {
        for (Vector3& corner : triangle) corner = Object()->ToWorld(corner);
    }
    return found;
}

void MeshCollider::AppendTriangles(std::vector<Triangle>& triangles) const {
    const std::vector<Triangle> own = TrianglesIn(Bounds());
    triangles.insert(triangles.end(), own.begin(), own.end());
}

Vector3 MeshCollider::ClosestPoint(Vector3 point) const {
    // A shape without extent turns the separation into a point-to-triangle distance.
    const ConvexShape dot{point, glm::mat3(1), {0, 0, 0}, 0};
    Separation nearest = FarAway;
    for (const Triangle& triangle : TrianglesIn(Bounds())) {
        const Separation separation = SeparationBetween(dot, triangle);
        if (separation.distance < nearest.distance) nearest = separation;
    }
    // The normal points from the triangle to the point: 2 above a floor, going back 2 along it
    // lands on the floor. Without triangles the point is returned.
    return nearest.distance == FarAway.distance ? point : point - nearest.normal * nearest.distance;
}

// Looks only at candidates around the other shape's bounds, so FarAway is no measured gap.
Separation MeshCollider::SeparationFrom(const ConvexShape& other) const {
    Separation nearest = FarAway;
    for (const Triangle& triangle : TrianglesIn(other.Bounds())) {
        const Separation separation = SeparationBetween(other, triangle);
        if (separation.distance < nearest.distance) nearest = separation;
    }
    return nearest;
}

bool MeshCollider::SweepTest(const ConvexShape& moving, Vector3 motion, float& fraction,
                             Vector3& normal) const {
    // The motion is straight, so the bounds of start and end together cover the whole path.
    Box passed = moving.Bounds();
    const Box end = moving.At(moving.center + motion).Bounds();
    passed.Include(end.min);
    passed.Include(end.max);
    fraction = std::numeric_limits<float>::max();
    for (const Triangle& triangle : TrianglesIn(passed)) {
        float here = 0;
        Vector3 side;
        if (!Sweep(moving, motion, triangle, here, side) || here >= fraction) continue;
        fraction = here;
        normal = side;
    }
    // A hit always leaves a fraction below 1; the initial maximum means that nothing was hit.
    return fraction <= 1;
}

}  // namespace platform
