/*
 * Keeps objects and UI elements attached to moving things, or frozen in place. FollowObject copies
 * a target's pose, while FollowPoint and FollowUi project a world position onto their canvas
 * through PlaceOverWorldPoint. For those two, Follow places the element at once and sets a flag
 * that makes the late step repeat it until Stop. FreezeTransform instead writes back, in each
 * frame, the values it stored on creation.
 */
#include "ui/follow/Followers.h"

#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"

namespace game {
namespace {

constexpr float FollowUiDepth = 1000;

}  // namespace

void PlaceOverWorldPoint(SceneObject& element, const Canvas& canvas, const Camera& camera, Vector3 point,
                         float localZ) {
    element.SetPosition(StringExtensionCanvasExtension::PositionFromWorldToCanvas(canvas, point, camera));
    // Has to come second: setting the world position also changes the local z, which is replaced
    // here while x and y are kept.
    element.SetLocalPosition({Vector2(element.LocalPosition()), localZ});
}

void FollowObject::Read(Fields& fields) {
    fields.Get("target", Target);
    fields.Get("offset", Offset);
}

void FollowObject::OnLateFrame() {
    if (!Target) return;
    Quaternion rotation = Target->Rotation();
    if (_isRotationOffset) {
        // Adds the target's turn since the last frame, as a difference of Euler angles: from a yaw
        // of 90 to 180, a follower at 180 goes to 270. Storing the new rotation keeps the same
        // turn from being added twice.
        const Vector3 turn = ToEuler(rotation) - ToEuler(_lastTargetRotation);
        _lastTargetRotation = rotation;
        rotation = FromEuler(Object()->Euler() + turn);
    }
    Object()->SetRotation(rotation);
    Object()->SetPosition(Target->Position() + rotation * Offset);
}

void FollowObject::ResetFollow() {
    _isRotationOffset = false;
    Target = nullptr;
    Offset = {0, 0, 0};
    _lastTargetRotation = NoRotation;
}

void FollowObject::SetRotationOffset(Quaternion origRotation) {
    _isRotationOffset = true;
    _lastTargetRotation = origRotation;
}

void FollowPoint::Init(Canvas& canvas, Camera& targetCamera) {
    _canvas = &canvas;
    _camera = &targetCamera;
}

void FollowPoint::OnLateFrame() {
    if (_updatePos) SetPosition(_point);
}

void FollowPoint::SetPosition(Vector3 point) {
    _point = point;
    // The point is stored even before Init, so a Follow made early takes effect in the first late
    // frame after it.
    if (_canvas && _camera) PlaceOverWorldPoint(*Object(), *_canvas, *_camera, point, 0);
}

void FollowPoint::Follow(Vector3 point) {
    SetPosition(point);
    _updatePos = true;
}

void FollowUi::Init(Canvas& canvas, Camera& targetCamera) {
    _canvas = &canvas;
    _camera = &targetCamera;
}

void FollowUi::OnLateFrame() {
    // A destroyed target reads as null here, and SetTarget then leaves the element where it is.
    if (_updatePos) SetTarget(_target.Get());
}

void FollowUi::SetTarget(SceneObject* target) {
    _target = target;
    if (target && _canvas && _camera)
        PlaceOverWorldPoint(*Object(), *_canvas, *_camera, target->Position(), FollowUiDepth);
}

void FollowUi::Follow(SceneObject* target) {
    SetTarget(target);
    _updatePos = true;
}

void FreezeTransform::Read(Fields& fields) {
    fields.Get("transform", Transform);
    fields.Get("freezePosition", FreezePosition);
    fields.Get("freezeRotation", FreezeRotation);
    fields.Get("freezeScale", FreezeScale);
}

void FreezeTransform::OnCreate() {
    // The default must be set before the values are captured, since OnFrame uses Transform without
    // a check.
    if (!Transform) Transform = Object();
    _position = Transform->Position();
    _rotation = Transform->Rotation();
    _scale = Transform->LocalScale();
}

void FreezeTransform::OnFrame() {
    if (FreezePosition) Transform->SetPosition(_position);
    if (FreezeRotation) Transform->SetRotation(_rotation);
    if (FreezeScale) Transform->SetLocalScale(_scale);
}

}  // namespace game
