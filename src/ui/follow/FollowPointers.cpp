/*
 * Places an arrow on a border rectangle and turns it towards a target. Follow updates it at once
 * and then OnLateFrame does so in each frame, until Stop is called or the target is gone. Each
 * subclass brings the border and the target into one plane, lets ClipToBorder find the crossing
 * and switch the icons, and then positions the root. Init has to come before Follow, since placing
 * needs the canvas.
 */
#include "ui/follow/FollowPointers.h"

#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"
#include "ui/extensions/Vector2Extension.h"
#include "ui/follow/Math3D.h"

namespace game {

void EdgePointer::Read(Fields& fields) {
    fields.Need("pointerIcon", PointerIcon);
    fields.Get("pointerOffset", PointerOffset);
    fields.Need("pointerTransform", PointerTransform);
    fields.Need("rootTransform", RootTransform);
    fields.Get("borderOffset", BorderOffset);
    fields.Get("borderRect", BorderRect);  // a pooled pointer gets it from its owner
}

void EdgePointer::InitPointer(Canvas& canvas) {
    _canvas = &canvas;
    // Pulls the arrow in on the first call alone; a repeated pull would add up, for example from
    // -60 to -120.
    if (!std::exchange(_isPulledIn, true)) {
        SceneObject& arrow = *PointerTransform->Object();
        arrow.SetLocalPosition(arrow.LocalPosition() - Vector3(0, PointerOffset, 0));
    }
    ActivateIcons(false);
}

void EdgePointer::Follow(SceneObject* target, bool hideIfVisible) {
    _target = target;
    _hideIfVisible = hideIfVisible;
    // A null target places nothing; if the pointer was already following, the next late frame
    // stops it.
    if (!target) return;
    UpdatePosition();
    _updatePos = true;
}

void EdgePointer::Stop() {
    ActivateIcons(false);
    _updatePos = false;
}

void EdgePointer::ActivateIcons(bool state) {
    _isActive = state;
    PointerIcon->SetEnabled(state);
}

void EdgePointer::OnLateFrame() {
    if (_updatePos) _target ? UpdatePosition() : Stop();
    OnLateUpdate();
}

Vector3 EdgePointer::ClipToBorder(Vector3 center, Vector3 target, const std::array<Vector3, 4>& corners) {
    Vector3 onBorder;
    const bool isOutside = Math3D::LineRectIntersection(onBorder, center, target, corners, BorderOffset);
    // Toggles just on a change. This has to precede the callers' test of _isActive, so that a
    // pointer that becomes visible is placed in the same frame.
    if (_hideIfVisible && isOutside != _isActive) ActivateIcons(isOutside);
    return isOutside ? onBorder : target;
}

void EdgePointer::PointAlong(Vector2 direction) {
    // The angle runs clockwise from up while a positive z rotation runs counter-clockwise: a
    // direction to the right is 90, so the arrow turns by 270.
    RootTransform->Object()->SetRotation(_canvas->Object()->Rotation() *
                                         FromEuler({0, 0, 360 - Vector2Extension::Angle(direction)}));
}

void FollowPointer::Init(Canvas& canvas, Camera& targetCamera) {
    _camera = &targetCamera;
    InitPointer(canvas);
}

Vector3 FollowPointer::GroundPoint(Vector2 screenPoint) const {
    const Ray ray = _camera->ScreenRay(screenPoint);
    float distance = 0;
    Plane::Through({0, 0, 0}, {0, 1, 0}).Raycast(ray, distance);
    // Zeroing y removes the rounding error of the hit, so the corners lie exactly in the ground
    // plane.
    return ray.At(distance) * Vector3(1, 0, 1);
}

/// The border is projected in every frame, since the window can be resized and the camera can zoom.
void FollowPointer::UpdatePosition() {
    std::array<Vector3, 4> corners = BorderRect->WorldCorners();
    for (Vector3& corner : corners) corner = GroundPoint(_canvas->ToScreen(corner));
    const Vector3 center =
        GroundPoint(_canvas->ToScreen(BorderRect->Object()->ToWorld({BorderRect->LocalRect().Center(), 0})));
    // The border test needs a target that lies exactly in the ground plane.
    const Vector3 point = ClipToBorder(center, GetTargetPosition() * Vector3(1, 0, 1), corners);
    if (!_isActive) return;
    const Vector2 screenPoint = _camera->WorldToScreen(point);
    const Vector3 local = StringExtensionCanvasExtension::PositionFromPointerToCanvas(*_canvas, screenPoint);
    RootTransform->Object()->SetLocalPosition(local);
    // The local position doubles as the direction from the canvas origin to the arrow.
    PointAlong(local);
    OnUpdatePosition();
}

void FollowUiPointer::UpdatePosition() {
    std::array<Vector3, 4> corners = BorderRect->WorldCorners();
    // Flattened to z = 0 like the target below, because the border test needs them in one plane.
    for (Vector3& corner : corners) corner.z = 0;
    const Vector3 point = ClipToBorder({0, 0, 0}, {Vector2(_target->Position()), 0}, corners);
    if (!_isActive || !_canvas->GetCamera()) return;
    PlaceOverWorldPoint(*RootTransform->Object(), *_canvas, *_canvas->GetCamera(), point, 0);
    PointAlong(point);
    OnUpdatePosition();
}

}  // namespace game
