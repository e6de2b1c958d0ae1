#pragma once

#include "ui/follow/Followers.h"

#include <array>

namespace platform {
class Image;
class RectTransform;
}  // namespace platform

namespace game {

/// Base of the off-screen indicators: an arrow, drawn pointing up, that sits where the line from the centre
/// to its target leaves a border rectangle. It is placed only while its icons are active; without
/// `hideIfVisible` the caller activates them.
class EdgePointer : public ControllerBase {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder;

    void Read(Fields& fields) override;
    void OnLateFrame() override;
    void Dispose() override { Stop(); }

    /// With `hideIfVisible` the icons show only while the target is outside the border.
    void Follow(SceneObject* target, bool hideIfVisible);
    void Stop();
    virtual void ActivateIcons(bool state);

    Handle<Image> PointerIcon;
    float PointerOffset = 60;                ///< how far the arrow is pulled in from the border
    Handle<RectTransform> PointerTransform;  ///< the arrow, inside the root
    Handle<RectTransform> RootTransform;     ///< placed on the border and turned towards the target
    float BorderOffset = 10;                 ///< slack of the border test, as a squared distance
    Handle<RectTransform> BorderRect;

 protected:
    void InitPointer(Canvas& canvas);
    /// Clips the line from `center` to the target at the border, and applies `hideIfVisible`.
    Vector3 ClipToBorder(Vector3 center, Vector3 target, const std::array<Vector3, 4>& corners);
    void PointAlong(Vector2 direction);

    virtual void OnLateUpdate() {}
    /// After the root was placed.
    virtual void OnUpdatePosition() {}

    bool _isActive = false;
    Handle<Canvas> _canvas;
    Handle<SceneObject> _target;

 private:
    virtual void UpdatePosition() = 0;

    bool _updatePos = false;
    bool _hideIfVisible = false;
    bool _isPulledIn = false;  // a pooled pointer is initialised many times
};

/// Points to a 3D target on the ground, for a top-down camera.
class FollowPointer : public EdgePointer {
 public:
    virtual void Init(Canvas& canvas, Camera& targetCamera);

 protected:
    virtual Vector3 GetTargetPosition() const { return _target->Position(); }

    Handle<Camera> _camera;

 private:
    void UpdatePosition() override;
    Vector3 GroundPoint(Vector2 screenPoint) const;
};

/// Points to a target in the plane of a camera canvas that is centred on the world origin.
class FollowUiPointer : public EdgePointer {
 public:
    virtual void Init(Canvas& canvas) { InitPointer(canvas); }

 private:
    void UpdatePosition() override;
};

}  // namespace game
