#pragma once

#include "design/Namespace.h"
#include "platform/render/scene/Camera.h"

namespace game {

/// Renders the fog-of-war mask of the global map once a frame, at quarter resolution: first the objects of
/// `FogOfWarLayers` into `_GlobalMapMaskUndistort`, then a quad that distorts that image into
/// `_GlobalMapMask`. Shaders project world positions into either with `_GlobalMapFogMatrix`. Disabling it
/// frees camera and texture.
class MapFogOfWar final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<Camera> ViewCamera;
    Handle<SceneObject> DistortQuad;  ///< on the layer "FogDistortion"; optional
    uint32_t FogOfWarLayers = 0;

 private:
    void Init();
    void OnPreCull(Camera& camera);
    void RenderLayers(uint32_t layers, RenderTexturePtr target);

    Handle<Camera> _fogCamera;
    RenderTexturePtr _fogTexture;
};

}  // namespace game
