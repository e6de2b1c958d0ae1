/*
 * Renders the scene from the sun's direction into a square texture and gives that picture, its
 * opacity and its matrix to the shaders as global uniforms. OnEnable makes the sun's camera and
 * hooks OnCamera into the renderer, which runs it ahead of each camera. OnCamera reads the quality
 * fields afresh in each call, so what SetQuality writes takes effect with the next camera drawn.
 */
#include "SunShadow.h"

#include "platform/render/Blit.h"
#include "platform/render/Material.h"
#include "platform/render/Projection.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <glm/matrix.hpp>

namespace clearing {

using namespace platform;

void SunShadow::OnEnable() {
    SceneObject* object = GetWorld().Make("Sun camera");
    _sunCamera = object->Add<Camera>();
    // Disabled, so that it draws only when OnCamera calls Render.
    _sunCamera->SetEnabled(false);
    _sunCamera->background = {0, 0, 0, 0};
    _sunCamera->SetReplacement(Shader::Find("Vornk/ShadowBaker"), "CustomShadow");
    GetWorld().Single<Renderer>().BeforeCamera.Add<&SunShadow::OnCamera>(this);
}

void SunShadow::OnCamera(Camera& camera) {
    // Cameras that draw into a texture get no shadows of their own, and the sun's camera must not
    // start a pass for itself.
    if (&camera == _sunCamera || camera.target) return;
    const SceneObject& sun = *Object();
    const SceneObject& eye = *camera.Object();
    // The point on the ground that the camera looks at, moved in whole texels: else the edges would shimmer.
    const float distance = eye.Position().y / std::max(-eye.Forward().y, 0.1f);
    const Vector3 focus = eye.Position() + eye.Forward() * distance;
    const float texel = 2 * reach / float(textureSize);
    Vector3 seen = Inverse(sun.Rotation()) * focus;
    // Snaps along the sun's own axes, which are those of the texture. With reach 15 and 1024
    // texels a texel is 0.0293 wide, so 1.0 becomes 34 texels, 0.996.
    seen.x = std::floor(seen.x / texel) * texel;
    seen.y = std::floor(seen.y / texel) * texel;
    const float depth = reach * 4;
    _sunCamera->Object()->SetRotation(sun.Rotation());
    // Steps back half the depth, so casters on both sides of the focus fit between 0 and 60.
    _sunCamera->Object()->SetPosition(sun.Rotation() * (seen - Vector3(0, 0, depth / 2)));
    const Matrix projection = Orthographic(-reach, reach, -reach, reach, 0, depth);
    _sunCamera->SetProjection(projection);

    const auto temporary = [&](RenderTexture::DepthBuffer depthBuffer) {
        return RenderTexture::Temporary(textureSize, textureSize, depthBuffer, Texture::Filter::Bilinear,
                                        Texture::Format::Color);
    };
    RenderTexturePtr drawn = temporary(RenderTexture::DepthBuffer::Present);
    _sunCamera->target = drawn;
    _sunCamera->Render();
    _sunCamera->target = nullptr;
    if (soft) {
        static const Material blur("Hidden/MobileShadow");
        for (const int pass : {0, 1}) {
            const RenderTexturePtr next = temporary(RenderTexture::DepthBuffer::None);
            Blit(drawn, next.get(), &blur, pass);
            drawn = next;
        }
    }
    GlobalUniforms().SetTexture("_LightMapDynamic", drawn);
    GlobalUniforms().SetFloat("_ShadowOpacity", opacity);
    // Maps -1..1 to the 0..1 of texture coordinates: -1 becomes 0, and 1 stays 1.
    const Matrix toTexture = TransformMatrix({0.5f, 0.5f, 0.5f}, NoRotation, {0.5f, 0.5f, 0.5f});
    GlobalUniforms().SetMatrix("_shadowMatrix", toTexture * projection * _sunCamera->WorldToCamera());
}

void SetQuality(World& world, std::string_view quality) {
    // Reaches only shadows that exist already, so the place must be built first.
    for (SunShadow* shadow : world.All<SunShadow>()) {
        shadow->textureSize = quality == "low" ? 256 : quality == "high" ? 512 : 1024;
        shadow->soft = quality == "ultra";
    }
    SetGlobalKeyword("FOG", quality != "low");
}

}  // namespace clearing
