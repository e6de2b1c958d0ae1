/*
 * Small helpers shared by the rendering components, for fog uniforms, layer masks and cameras that
 * render on request.
 */
#include "location/scene/rendering/RenderingSupport.h"

#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"
#include "ui/GraphicsQuality.h"

namespace game {

void SetFogUniforms(float near, float far) {
    Uniforms& uniforms = GlobalUniforms();
    uniforms.SetFloat("_FogNearDistance", near);
    uniforms.SetFloat("_FogFarDistance", far);
    // Shaders get the line Z * d + W, which is 1 at `near` and 0 at `far`. For 50 and 70, Z is
    // -0.05 and W is 3.5.
    uniforms.SetFloat("_FogParamZ", -1 / (far - near));
    uniforms.SetFloat("_FogParamW", far / (far - near));
}

void SetFogKeyword(bool enable, const GraphicsQuality* quality) {
    SetGlobalKeyword("FOG", enable && quality != &GraphicsQuality::Low);
}

void ReadLayerMask(Fields& fields, const char* key, uint32_t& mask) {
    std::vector<std::string> names;
    fields.Get(key, names);
    if (!names.empty()) mask = LayerMaskOf(names);
}

Camera* MakeOffscreenCamera(World& world, const char* name, SceneObject* parent) {
    auto* camera = world.Make(name, parent)->Add<Camera>();
    camera->SetEnabled(false);
    camera->order = -100;
    return camera;
}

void DestroyOffscreenCamera(Handle<Camera>& camera) {
    if (camera) {
        // Dropped by hand because the object may outlive this call until the frame ends, and would
        // keep the texture with it.
        camera->target = nullptr;
        camera->Object()->Destroy();
    }
    camera = nullptr;
}

}  // namespace game
