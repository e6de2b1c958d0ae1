/*
 * Links a collider to the world's Physics, which it joins when enabled and tells about moves and
 * new dimensions. A non-null `_physics` marks it as registered; otherwise those reports are
 * skipped and raycasts miss.
 */
#include "platform/physics/colliders/Collider.h"

#include "platform/physics/Physics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Read(Fields& fields) { fields.Get("trigger", _trigger); }

void Collider::OnEnable() { GetWorld().Single<Physics>().Add(*this); }

void Collider::OnDisable() {
    if (_physics) _physics->Remove(*this);
}

void Collider::OnMoved() {
    if (_physics) _physics->MarkMoved(*this);
}

void Collider::ShapeChanged() {
    if (!_physics) return;
    _physics->InvalidateBody(*this);
    _physics->MarkMoved(*this);
}

void Collider::SetTrigger(bool trigger) {
    if (trigger == _trigger) return;
    // Copied first because Physics maintains the member: adding it back must depend on whether it
    // was registered before Remove.
    Physics* physics = _physics;
    if (physics) physics->Remove(*this);
    _trigger = trigger;
    if (physics) physics->Add(*this);
}

bool Collider::Raycast(const Ray& ray, float distance, RaycastHit& hit) {
    if (!_physics) return false;
    _physics->Refresh();
    float at = 0;
    Vector3 normal;
    if (!RaycastShape(ray, distance, at, normal)) return false;
    hit = {this, ray.At(at), normal, at};
    return true;
}

// Only the mesh's own SeparationFrom looks at triangles, so the mesh has to be the side that is
// asked. Two meshes never touch. Both cached shapes must be up to date.
bool Collider::Touches(const Collider& other) const {
    if (IsMesh()) return !other.IsMesh() && SeparationFrom(other._shape).distance <= 0;
    return other.SeparationFrom(_shape).distance <= 0;
}

Vector3 Collider::WorldScale() const {
    const Matrix& matrix = Object()->WorldMatrix();
    return {Length(Vector3(matrix[0])), Length(Vector3(matrix[1])), Length(Vector3(matrix[2]))};
}

}  // namespace platform
