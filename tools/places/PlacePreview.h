#pragma once

#include "tests/support/fixtures/LocationScene.h"

namespace platform {
class Camera;
}

namespace game {

class GraphicsQuality;
class SunLightSystem;

/// A generated location under the game's own camera and lighting, with a person for scale. Needs a window.
class PlacePreview {
 public:
    /// `view`: the lighting template, "rendering/Daylight" or "rendering/Underground".
    PlacePreview(const std::string& place, int seed, const std::string& view);

    void SetHour(float hour);
    void SetQuality(const GraphicsQuality& quality);
    /// Puts the person on a world (x, z) and the camera behind them. The game uses pitch 55 and distance 25.
    void LookAt(Vector2 point, float pitch = 55, float distance = 25);
    /// Shows the minimap's icons from above instead.
    void ShowMiniMap();
    void Frame() { scene.world.Frame(1.0 / 30); }

    /// The player's spawn point, or else the centre.
    Vector2 Start() const;
    /// The resource object with the most others around it.
    Vector2 DensestPoint() const;

    LocationScene scene;

 private:
    SceneObject* _view = nullptr;
    SceneObject* _person = nullptr;
    SunLightSystem* _sun = nullptr;
    Camera* _camera = nullptr;
};

}  // namespace game
