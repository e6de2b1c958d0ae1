#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Camera;
class Image;
}  // namespace platform

namespace game {

class LocationController;

/// Renders the layer "MiniMapObjects" from above into the texture of the HUD's radar image, over a mesh that
/// shows the playable area and the exit zone around it. Template: "location/MiniMap".
class MiniMapRenderer : public Component {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override;
    void OnDestroy() override;

    /// `character`: the view of the player's character.
    void Init(const LocationController& location, SceneObject& character);

    /// The image that shows the texture; set by the scene, before `Init`.
    Handle<Image> RadarRenderer;
    /// Half the side of what is shown, in world units.
    float Radius = 30;
    bool FollowCharacter = true;
    Vector3 FollowPosition{0, 0, 0};
    Handle<SceneObject> CameraStand;
    int RenderTextureResolution = 256;
    Color ExitZoneInnerColor{0, 1, 0, 0.65f};
    Color ExitZoneOuterColor{0, 0, 0, 0};
    Color GameZoneColor{0.6f, 0.6f, 0.4f, 0.65f};

 private:
    void CreateExitZone(SceneObject& parent, Vector2 inner, Vector2 outer);

    Handle<Camera> _camera;

    Handle<SceneObject> _character, _exitZone;
};

}  // namespace game
