#pragma once

#include "location/scene/rendering/RenderingSupport.h"
#include "platform/render/Material.h"
#include "platform/render/scene/Camera.h"

namespace game {

class GameManager;
class LocationViewDescription;

/// Censors 5 x 3 coarse pixels around a point of a character. A command buffer downsamples the camera's
/// image, and a quad shows it after the camera has rendered. Disabled until an action view calls Init and
/// enables it.
class CommandBufferPixelate final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { SetEnabled(false); }
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { Dispose(); }

    /// `location`: at Ultra quality the reflection is censored too where it has wet ground.
    void Init(GameManager& manager, const LocationViewDescription& location);
    void Dispose();
    /// Null changes nothing. At Low nothing is captured.
    void QualitySet(const GraphicsQuality* quality);

    /// The grid of coarse pixels over an image: columns and rows, at least one of each.
    static Vector2 GridSize(Vector2 imageSize);
    /// The censored pixels around a screen position, aligned to that grid.
    static Rect CensorRect(Vector2 imageSize, Vector2 position);

    Handle<SceneObject> GenTransform;
    Handle<Camera> GameCamera;
    Handle<Camera> ReflectionCamera;
    MaterialPtr Material;

 private:
    struct Capture {
        Handle<Camera> camera;
        std::shared_ptr<CommandBuffer> buffer;
    };

    void QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality);
    void AddCapture(Camera& camera);
    void RemoveCaptures();
    void OnCameraRendered(Camera& camera);

    Handle<GameManager> _manager;
    std::vector<Capture> _captures;
    bool _hasWetGround = false;
    bool _reflection = true;
};

}  // namespace game
