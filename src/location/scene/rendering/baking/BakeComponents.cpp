/*
 * Loads the scene settings of the baking markers and feeds one moving light to the shaders through
 * global uniforms. The torch finds its light once, republishes position and colour every frame,
 * and sets black when disabled.
 */
#include "location/scene/rendering/baking/BakeComponents.h"

#include "platform/render/scene/Light.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"

namespace game {

void CustomPointLight::Read(Fields& fields) {
    fields.Get("roomIndex", RoomIndex);
    fields.Get("animated", Animated);
}

void VertexBakeObject::Read(Fields& fields) {
    fields.Get("meshFilter", MeshFilter);
    fields.Get("roomIndex", RoomIndex);
}

void CustomTorch::OnCreate() { _light = Object()->Find<Light>(); }

void CustomTorch::OnFrame() {
    static const ShaderName position("_TorchLightPosition"), color("_TorchColor");
    const Light& light = *_light;
    const Vector4 radiance =
        Vector4(light.color.r, light.color.g, light.color.b, light.color.a) * light.intensity;
    // The fourth component carries the falloff factor, so shaders need no range: a range of 10
    // gives 25 / 100 = 0.25.
    GlobalUniforms().SetVector(position,
                               Vector4(Object()->Position(), AttenuationScale / (light.range * light.range)));
    GlobalUniforms().SetVector(color, light.IsEnabled() ? radiance : Vector4(0, 0, 0, 1));
}

// Global uniforms outlive the component, so the last colour would otherwise keep lighting
// materials.
void CustomTorch::OnDisable() { GlobalUniforms().SetVector("_TorchColor", {0, 0, 0, 1}); }

}  // namespace game
