/*
 * Describes a box or cylinder on a scene object to the world's Pathfinder, and reports it again
 * when it moves or its shape or area changes. The setters store local values and go through
 * OnMoved, which does nothing before OnEnable has set `_pathfinder`. Changes made between two
 * updates collapse into one report, because `_changed` stays set until Pathfinder takes the
 * obstacle up and calls ComputeFootprint.
 */
#include "platform/navigation/NavMeshObstacle.h"

#include "platform/navigation/Pathfinder.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

void NavMeshObstacle::Read(Fields& fields) {
    fields.Choice("shape", _shape, {"box", "cylinder"});
    fields.Get("center", _center);
    fields.Get("size", _size);
    fields.Choice("area", _area, {"blocked", "door", "hazard"});
}

void NavMeshObstacle::OnEnable() {
    _pathfinder = &GetWorld().Single<Pathfinder>();
    _pathfinder->MarkChanged(*this);
}

void NavMeshObstacle::OnDisable() {
    if (_pathfinder) _pathfinder->Remove(*this);
    _pathfinder = nullptr;
}

void NavMeshObstacle::OnMoved() {
    if (_pathfinder && !_changed) _pathfinder->MarkChanged(*this);
}

void NavMeshObstacle::SetBox(Vector3 center, Vector3 size) {
    _shape = Shape::Box;
    _center = center;
    _size = size;
    OnMoved();
}

void NavMeshObstacle::SetCylinder(Vector3 center, float radius, float height) {
    _shape = Shape::Cylinder;
    _center = center;
    _size = {radius * 2, height, radius * 2};
    OnMoved();
}

void NavMeshObstacle::SetArea(NavArea area) {
    _area = area;
    OnMoved();
}

Footprint NavMeshObstacle::ComputeFootprint() const {
    const Matrix& matrix = Object()->WorldMatrix();
    const Vector3 scale(Length(Vector3(matrix[0])), Length(Vector3(matrix[1])), Length(Vector3(matrix[2])));
    Footprint made;
    made.center = Object()->ToWorld(_center);
    made.half = _size * scale * 0.5f;
    made.area = _area;
    if (_shape == Shape::Cylinder) {
        // Read the radius before `half` is flattened. At scale 1, radius 0.3 and height 2 give a
        // half of (0.3, 1, 0.3), and so radius 0.3 and half (0, 1, 0).
        made.radius = std::max(made.half.x, made.half.z);
        made.half = {0, made.half.y, 0};
    }
    const Vector2 right = Normalized(Vector2(matrix[0].x, matrix[0].z));
    if (right != Vector2(0, 0)) made.right = right;
    return made;
}

}  // namespace platform
