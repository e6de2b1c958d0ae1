/*
 * Moves the map rig once per late frame, by a focus move, a drag or a glide. Each of them sets the
 * position through the same clamp, so none can leave the bounds. Focus switches dragging off until
 * the target is reached, and a drag leaves behind the velocity that the glide then uses up.
 */
#include "globalmap/scene/CameraDrag.h"

#include "platform/base/Math.h"
#include "platform/physics/RaycastHit.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

#include <algorithm>

namespace game {
namespace {
constexpr float RayLength = 200;
// Compared with the squared length, which saves a root: 0.01 means the glide stops at 0.1 units
// per frame.
constexpr float MinGlideSqrSpeed = 0.01f;
}  // namespace

void CameraDrag::Read(Fields& fields) {
    fields.Need("camera", Camera);
    fields.Need("collider", Collider);
    fields.Need("clampX", clampX);
    fields.Need("clampZ", clampZ);
}

void CameraDrag::SetEnable(bool state) {
    state ? TargetPosFromClampPosC(Object()->Position()) : Stop();
    _isDragEnabled = state;
}

void CameraDrag::Stop() {
    _velocity = Vector3(0);
    _isDragging = false;
}

void CameraDrag::Focus(Vector3 target) {
    // Clamped before it is stored, because arrival is tested by equality. With a limit of 100, a
    // target at x 120 would never be reached.
    _focusTarget = Clamped(target);
    SetEnable(false);
    _isFocusing = true;
}

void CameraDrag::OnLateFrame() {
    if (!_isInited) return;
    const auto delta = static_cast<float>(Time().delta);
    if (_isFocusing) {
        const Vector3 position = MoveTowards(Object()->Position(), _focusTarget, delta * FocusSpeed);
        TargetPosFromClampPosC(position);
        if (position == _focusTarget) {
            SetEnable(true);
            _isFocusing = false;
        }
    }

    const Touch* touch = FirstTouch();
    if (_isDragEnabled && !_isDragging && CheckTouchPhase(TouchPhase::Began) &&
        !GetWorld().Single<Pointers>().IsOver(touch->finger)) {
        _isDragging = true;
        // If the ray misses the surface, the earlier grab point is kept.
        _grabPoint = SurfacePoint(touch->position).value_or(_grabPoint);
    } else if (CheckTouchPhase(TouchPhase::Ended) || CheckTouchPhase(TouchPhase::Cancelled)) {
        _isDragging = false;
    } else if (_isDragging && touch) {
        // A finger that rests takes the velocity to zero, so releasing it starts no glide.
        const Vector3 before = Object()->Position();
        const auto hit = touch->phase == TouchPhase::Moved ? SurfacePoint(touch->position) : std::nullopt;
        // Brings the grabbed point back under the finger. Grabbed at x 10 with the finger now over
        // x 7, the rig moves by 3.
        if (hit) TargetPosFromClampPosC(before + _grabPoint - *hit);
        _velocity = Object()->Position() - before;
    }

    if (!_isDragging && glm::dot(_velocity, _velocity) > MinGlideSqrSpeed) {
        TargetPosFromClampPosC(Object()->Position() + _velocity);
        // Takes off the share delta each frame: at 0.02 seconds the glide loses 2 percent of its
        // speed.
        _velocity = Lerp(_velocity, Vector3(0), delta);
    }
}

const Touch* CameraDrag::FirstTouch() const {
    const Input* input = GetWorld().Single<Pointers>().GetInput();
    return input && !input->Touches().empty() ? &input->Touches().front() : nullptr;
}

bool CameraDrag::CheckTouchPhase(TouchPhase phase) const {
    const Touch* touch = FirstTouch();
    return touch && touch->phase == phase;
}

std::optional<Vector3> CameraDrag::SurfacePoint(Vector2 screenPoint) const {
    RaycastHit hit;
    if (!Collider->Raycast(Camera->ScreenRay(screenPoint), RayLength, hit)) return {};
    return hit.point;
}

Vector3 CameraDrag::Clamped(Vector3 position) const {
    return {std::clamp(position.x, clampX.x, clampX.y), 0, std::clamp(position.z, clampZ.x, clampZ.y)};
}

}  // namespace game
