#pragma once

#include "platform/render/scene/Camera.h"

#include <string_view>

namespace clearing {

/// Draws the shadows of a place before its camera looks at it: everything as the sun sees it, around the
/// point that the camera looks at.
class SunShadow final : public platform::Component {
 public:
    void OnEnable() override;

    float reach = 15;  ///< half the width of the ground that has shadows
    int textureSize = 1024;
    bool soft = true;
    float opacity = 0.75f;

 private:
    void OnCamera(platform::Camera& camera);

    platform::Camera* _sunCamera = nullptr;
    platform::RenderTexturePtr _texture;
};

/// "low", "high" or "ultra": how fine the shadows are, and whether there is fog.
void SetQuality(platform::World& world, std::string_view quality);

}  // namespace clearing
