/*
 * Works in three steps for each frame of the view camera: Focus places the shadow camera,
 * RenderShadowMap draws the casters and filters the result, and OnPreCull publishes opacity, map
 * and matrix. Focus has to come first, since both the image and the matrix depend on where the
 * shadow camera stands. Init waits for a sun light; OnPreCull calls it again while the light or
 * the shadow camera is missing.
 */
#include "location/scene/rendering/MobileShadow.h"

#include "location/scene/rendering/RenderingSupport.h"
#include "platform/render/Blit.h"
#include "platform/render/Projection.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <array>
#include <cmath>

namespace game {
namespace {

// Passed to Blit as pass numbers 0, 1 and 2, so the order must match the passes of the shader
// Hidden/MobileShadow.
enum Pass { BlurX, BlurY, EdgeFade };

}  // namespace

void MobileShadow::Read(Fields& fields) {
    fields.Get("sunLight", SunLight);
    ReadLayerMask(fields, "castShadowLayers", CastShadowLayers);
    fields.Get("shadowFadeTexture", ShadowFadeTexture);
    fields.Get("shadowDistance", ShadowDistance);
    fields.Get("shadowOpacity", ShadowOpacity);
}

void MobileShadow::OnEnable() {
    _viewCamera = Object()->Find<Camera>();
    GetWorld().Single<Renderer>().BeforeCamera.Add<&MobileShadow::OnPreCull>(this);
    Init();
}

void MobileShadow::OnDisable() {
    GetWorld().Single<Renderer>().BeforeCamera.Remove<&MobileShadow::OnPreCull>(this);
    DestroyOffscreenCamera(_shadowCamera);
    _shadowEdgeFadeMaterial = nullptr;
    _shadowTexture = nullptr;
    GlobalUniforms().SetTexture("_LightMapDynamic", nullptr);
    // Zero opacity makes surfaces look lit without a map; shaders may still sample the matrix of
    // the last frame.
    GlobalUniforms().SetFloat("_ShadowOpacity", 0);
}

void MobileShadow::Init() {
    if (!SunLight || _shadowCamera) return;
    _shadowEdgeFadeMaterial = std::make_shared<Material>("Hidden/MobileShadow");
    _shadowEdgeFadeMaterial->SetTexture("_FadeTex", ShadowFadeTexture);
    _shadowCamera = MakeOffscreenCamera(GetWorld(), "_Shadow Camera");
    _shadowCamera->orthographic = true;
    _shadowCamera->SetReplacement(Shader::Find("Vornk/ShadowBaker"), "CustomShadow");
}

void MobileShadow::OnPreCull(Camera& camera) {
    if (&camera != _viewCamera.Get()) return;
    if (!SunLight || !_shadowCamera) return Init();

    Focus(OverrideRotation ? OverrideSunRotation : SunLight->Object()->Rotation());
    RenderShadowMap();

    static const ShaderName opacity("_ShadowOpacity"), map("_LightMapDynamic"), matrix("_shadowMatrix");
    GlobalUniforms().SetFloat(opacity, ShadowOpacity);
    GlobalUniforms().SetTexture(map, _shadowTexture);
    GlobalUniforms().SetMatrix(matrix, _shadowMatrix);
}

// Fits the map around the slice of the view between 90% and 100% of ShadowDistance, for example
// from 22.5 to 25 units. The first four corners are on the near side of the slice, the last four
// on the far side.
void MobileShadow::Focus(Quaternion lightRotation) {
    constexpr Vector2 viewport[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    std::array<Vector3, 8> corners;
    Vector3 center(0);
    for (size_t i = 0; i < corners.size(); ++i) {
        corners[i] = _viewCamera->ViewportToWorld({viewport[i % 4], ShadowDistance * (i < 4 ? 0.9f : 1)});
        center += corners[i] / 8.0f;
    }
    // Corners 0 and 6 are opposite each other, top left near and bottom right far. Their distance
    // does not depend on where the view looks, so the texel size stays the same while the camera
    // turns.
    const float radius = Distance(corners[0], corners[6]) / 2;

    const Vector3 euler = ToEuler(lightRotation);
    const Quaternion lightSpace = FromEuler({euler.x, euler.y, 0});
    // With 512 texels and a radius of 16 there are 16 texels per unit, so the centre moves in
    // steps of 0.0625 units. Depth stays unrounded, because a shift along the light does not move
    // the image sideways.
    const float texelsPerUnit = static_cast<float>(TextureSize) / (2 * radius);
    const Vector3 inTexels = Inverse(lightSpace) * center * texelsPerUnit;
    center =
        lightSpace * (Vector3(std::floor(inTexels.x), std::floor(inTexels.y), inTexels.z) / texelsPerUnit);

    SceneObject& eye = *_shadowCamera->Object();
    // The eye stands 4 radii in front of the centre and the projection reaches 8 radii deep, so
    // the centre lies halfway and casters towards the sun are still caught.
    const Vector3 position = center - lightRotation * Vector3(0, 0, 4 * radius);
    const float moved = Distance(position, eye.Position());
    // The default tolerance ignores moves below 0.001 units. Checking the position covers rotation
    // as well, because a turned light swings the eye around the centre.
    if (moved * moved >= Tolerance) {
        eye.SetPosition(position);
        eye.SetRotation(lightSpace);
    }
    _shadowCamera->SetProjection(Orthographic(-radius, radius, -radius, radius, 0, 8 * radius));
    // Computed after the move above, since WorldToCamera depends on the eye's position and
    // rotation.
    _shadowMatrix = ClipToTexture() * _shadowCamera->Projection() * _shadowCamera->WorldToCamera();
}

void MobileShadow::RenderShadowMap() {
    using Depth = RenderTexture::DepthBuffer;
    const int size = static_cast<int>(TextureSize);
    // With nothing to blur or fade, the casters go straight into the map, which saves a full-size pass.
    const bool isDirect = !SoftShadow && !ShadowFadeTexture;
    // Changing between direct and filtered rendering also needs a new texture, because only the
    // direct one carries a depth buffer.
    if (!_shadowTexture || _shadowTexture->Width() != size || isDirect != _isDirect)
        _shadowTexture = std::make_shared<RenderTexture>(size, size, isDirect ? Depth::Present : Depth::None);
    _isDirect = isDirect;

    _shadowCamera->layers = CastShadowLayers;
    if (isDirect) {
        _shadowCamera->target = _shadowTexture;
        return _shadowCamera->Render();
    }
    _shadowCamera->target = RenderTexture::Temporary(size, size, Depth::Present);
    _shadowCamera->Render();
    // Takes the temporary off the camera, so that it is not held beyond this call.
    const RenderTexturePtr image = std::exchange(_shadowCamera->target, nullptr);

    if (SoftShadow) {
        _shadowEdgeFadeMaterial->SetFloat("_MobileShadowBlur", BlurSize);
        // The map itself is the scratch texture of the blur, as the last pass overwrites it anyway.
        Blit(image, _shadowTexture.get(), _shadowEdgeFadeMaterial.get(), BlurX);
        Blit(_shadowTexture, image.get(), _shadowEdgeFadeMaterial.get(), BlurY);
    }
    // Both blur passes end in `image`, so this pass reads the same texture with or without
    // SoftShadow.
    Blit(image, _shadowTexture.get(), _shadowEdgeFadeMaterial.get(), EdgeFade);
}

}  // namespace game
