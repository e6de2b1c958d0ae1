#pragma once

#include "platform/base/Math.h"
#include "ui/ControllerBase.h"

namespace platform {
class Camera;
class Canvas;
}  // namespace platform

namespace game {

/// Followers run after the camera rigs, whose late step has the default order.
inline constexpr int FollowerFrameOrder = 100;

/// Moves a UI element over a point of the world, and sets its local z.
void PlaceOverWorldPoint(SceneObject& element, const Canvas& canvas, const Camera& camera, Vector3 point,
                         float localZ);

/// A 3D object that rides on a target without being its child, such as an arrow stuck in a body.
class FollowObject final : public Component {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder;

    void Read(Fields& fields) override;
    void OnLateFrame() override;

    void ResetFollow();
    /// From now on it turns by as much as the target does, instead of copying its rotation. `origRotation` is
    /// the target's current one.
    void SetRotationOffset(Quaternion origRotation);

    Handle<SceneObject> Target;
    Vector3 Offset{0, 0, 0};  ///< in the follower's own frame

 private:
    bool _isRotationOffset = false;
    Quaternion _lastTargetRotation = NoRotation;
};

/// Keeps its UI element over a point of the world.
class FollowPoint : public ControllerBase {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder;

    void Init(Canvas& canvas, Camera& targetCamera);
    void OnLateFrame() override;
    void Dispose() override { Stop(); }

    /// Only stores the point.
    void UpdatePoint(Vector3 point) { _point = point; }
    /// Places the element once.
    void SetPosition(Vector3 point);
    void Follow(Vector3 point);
    void Stop() { _updatePos = false; }

 private:
    bool _updatePos = false;
    Vector3 _point{0, 0, 0};
    Handle<Canvas> _canvas;
    Handle<Camera> _camera;
};

/// Keeps its UI element over an object of the world. It stays where it is when the target is destroyed.
class FollowUi : public ControllerBase {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder;

    void Init(Canvas& canvas, Camera& targetCamera);
    void OnLateFrame() override;
    void Dispose() override { Stop(); }

    /// Places the element once.
    void SetTarget(SceneObject* target);
    void Follow(SceneObject* target);
    void Stop() { _updatePos = false; }

 private:
    bool _updatePos = false;
    Handle<SceneObject> _target;
    Handle<Canvas> _canvas;
    Handle<Camera> _camera;
};

/// Holds an object at the world position, world rotation or local scale that it was created with.
class FreezeTransform final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    Handle<SceneObject> Transform;  ///< its own object by default
    bool FreezePosition = false;
    bool FreezeRotation = false;
    bool FreezeScale = false;

 private:
    Vector3 _position{0, 0, 0};
    Quaternion _rotation = NoRotation;
    Vector3 _scale{1, 1, 1};
};

}  // namespace game
