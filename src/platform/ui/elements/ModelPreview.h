#pragma once

#include "platform/base/Life.h"
#include "platform/scene/Component.h"

namespace platform {

class Camera;
class SceneObject;

/// Shows figures of the world inside the interface. Whatever is put below the stage stands in a light of its
/// own, and a camera of its own draws it into the Image of this element. Figures that face +z look at the
/// player.
class ModelPreview final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    /// Where figures are put: the ground lies at its origin.
    SceneObject* Stage() const { return _stage.Get(); }

 private:
    void ResizeTarget();

    Handle<SceneObject> _stage;
    Handle<Camera> _camera;
    float _height = 2;      // what is seen, from the lower to the upper edge
    float _bottom = -0.1f;  // where that begins
    float _tilt = 8;        // degrees that the camera looks down
};

}  // namespace platform
