#pragma once

#include "design/Namespace.h"
#include "platform/render/scene/Camera.h"

namespace game {

class GameManager;

/// Planar reflection for wet ground. At Ultra quality it renders the scene mirrored in the ground plane, at
/// half resolution, before the camera on the same object culls, and publishes it as `_ReflectionTex`. An
/// oblique near plane clips what lies below the mirror. The location generator calls Init and Dispose.
class ReflectionController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnDestroy() override { Dispose(); }

    void Init(GameManager& manager);
    void Dispose();

    uint32_t ReflectLayers = ~0u;  ///< the layer "NotMirrored" is always left out
    /// Destroyed when the quality leaves Ultra, and recreated when it returns.
    Handle<Camera> ReflectionCamera;

 private:
    void OnPreCull(Camera& camera);
    void CreateCamera();
    void Release();
    Color SkyColor() const;
    void RenderMirror();

    Handle<GameManager> _gameManager;
    Handle<Camera> _viewCamera;
    RenderTexturePtr _reflectionTexture;
    bool _init = false;
};

}  // namespace game
