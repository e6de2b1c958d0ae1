#pragma once

#include "platform/base/Life.h"
#include "platform/scene/Component.h"

namespace platform {

class Camera;
class SceneObject;

/// Shows 3D models in the UI. Its own camera and light render the children of Stage into the Image of this
/// element. Models that face +z look at the player.
class ModelPreview final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    /// The parent for the models; the ground is at its origin. Turning it turns them before the camera.
    SceneObject* Stage() const { return _stage.Get(); }
    /// Allocates the render texture and renders once, while the preview is still hidden.
    void Prewarm();

 private:
    void ResizeTarget();

    Handle<SceneObject> _set;  // holds the stage and the camera
    Handle<SceneObject> _stage;
    Handle<Camera> _camera;
    float _height = 2;      // of the view, in world units
    float _bottom = -0.1f;  // its lower edge
    float _tilt = 8;        // downward pitch of the camera, in degrees
};

}  // namespace platform
