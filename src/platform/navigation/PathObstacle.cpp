/*
 * Reports a box or cylinder on a scene object to the world's Paths while the component is enabled.
 * Setters store local values and then act like a move, which is passed on unless `_changed` says
 * that one is already pending. FootprintNow turns the stored values and the current world matrix
 * into an upright shape.
 */
#include "platform/navigation/PathObstacle.h"

#include "platform/navigation/Paths.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

void PathObstacle::Read(Fields& fields) {
    fields.Choice("form", _form, {"box", "cylinder"});
    fields.Get("center", _center);
    fields.Get("size", _size);
}

void PathObstacle::OnEnable() {
    _paths = &GetWorld().Single<Paths>();
    _paths->NoteChanged(*this);
}

void PathObstacle::OnDisable() {
    if (_paths) _paths->Remove(*this);
    _paths = nullptr;
}

void PathObstacle::OnMoved() {
    if (_paths && !_changed) _paths->NoteChanged(*this);
}

void PathObstacle::SetBox(Vector3 center, Vector3 size) {
    _form = Form::Box;
    _center = center;
    _size = size;
    OnMoved();
}

void PathObstacle::SetCylinder(Vector3 center, float radius, float height) {
    _form = Form::Cylinder;
    _center = center;
    _size = {radius * 2, height, radius * 2};
    OnMoved();
}

Footprint PathObstacle::FootprintNow() const {
    const Matrix& matrix = Object()->WorldMatrix();
    // The lengths of the matrix axes are the scale: a size of (2, 1, 4) at scale 2 gives a half of
    // (2, 1, 4).
    const Vector3 scale(Length(Vector3(matrix[0])), Length(Vector3(matrix[1])), Length(Vector3(matrix[2])));
    Footprint made;
    made.center = Object()->ToWorld(_center);
    made.half = _size * scale * 0.5f;
    if (_form == Form::Cylinder) {
        made.radius = std::max(made.half.x, made.half.z);
        made.half = {0, made.half.y, 0};
    }
    // Yaw alone survives. If the local x axis has no horizontal part, the default heading stays.
    const Vector2 right = Normalized(Vector2(matrix[0].x, matrix[0].z));
    if (right != Vector2(0, 0)) made.right = right;
    return made;
}

}  // namespace platform
