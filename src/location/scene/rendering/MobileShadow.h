#pragma once

#include "design/Namespace.h"
#include "platform/render/Material.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"

namespace game {

/// Sun shadows for the camera on the same object. Before that camera culls, the casters are rendered into an
/// orthographic shadow map around the far end of `ShadowDistance`. The map's centre is snapped to whole
/// texels in light space, so shadow edges do not shimmer when the view moves. Shaders sample it in
/// include/Light.glsl.
class MobileShadow final : public Component {
 public:
    enum class Dimension { x256 = 256, x512 = 512, x1024 = 1024, x2048 = 2048 };

    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    /// The camera whose view gets the shadows.
    Camera* ViewCamera() const { return _viewCamera.Get(); }

    Handle<Light> SunLight;
    Dimension TextureSize = Dimension::x512;
    uint32_t CastShadowLayers = ~0u;
    TexturePtr ShadowFadeTexture;  ///< may be left out where the shadow map covers the whole view
    float ShadowDistance = 25;
    float ShadowOpacity = 0.7f;
    float Tolerance = 0.000001f;  ///< smallest squared move of the shadow camera that is applied
    bool SoftShadow = false;
    float BlurSize = 1;  ///< in texels
    /// While set, shadows follow `OverrideSunRotation` instead of the sun.
    bool OverrideRotation = false;
    Quaternion OverrideSunRotation = NoRotation;

 private:
    void Init();
    void OnPreCull(Camera& camera);
    void Focus(Quaternion lightRotation);
    void RenderShadowMap();

    Handle<Camera> _viewCamera;
    Handle<Camera> _shadowCamera;
    MaterialPtr _shadowEdgeFadeMaterial;
    RenderTexturePtr _shadowTexture;
    bool _isDirect = false;   // _shadowTexture has a depth buffer
    Matrix _shadowMatrix{1};  // world space to shadow map
};

}  // namespace game
