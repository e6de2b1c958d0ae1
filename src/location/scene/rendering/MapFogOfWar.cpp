/*
 * Keeps one extra camera, childed to the view camera's object, and drives it from the renderer's
 * BeforeCamera event. OnEnable subscribes and tries Init; while the fog camera is missing,
 * OnPreCull tries Init again and draws nothing in that call. Once the camera exists, OnPreCull
 * sizes the texture, publishes the matrix and runs the passes, so the masks are ready when the
 * view camera draws.
 */
#include "location/scene/rendering/MapFogOfWar.h"

#include "location/scene/rendering/RenderingSupport.h"
#include "platform/render/Projection.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {
namespace {

// A bit index: the second pass draws 1u << 17, so the quad has to be on this layer to show up.
constexpr int DistortionLayer = 17;
constexpr float ExtraFieldOfView = 5;  // degrees of margin for the distortion

}  // namespace

void MapFogOfWar::Read(Fields& fields) {
    fields.Get("viewCamera", ViewCamera);
    fields.Get("distortQuad", DistortQuad);
    ReadLayerMask(fields, "fogOfWarLayers", FogOfWarLayers);
}

void MapFogOfWar::OnEnable() {
    GetWorld().Single<Renderer>().BeforeCamera.Add<&MapFogOfWar::OnPreCull>(this);
    Init();
}

void MapFogOfWar::OnDisable() {
    GetWorld().Single<Renderer>().BeforeCamera.Remove<&MapFogOfWar::OnPreCull>(this);
    DestroyOffscreenCamera(_fogCamera);
    _fogTexture = nullptr;
    GlobalUniforms().SetTexture("_GlobalMapMaskUndistort", nullptr);
    GlobalUniforms().SetTexture("_GlobalMapMask", nullptr);
}

void MapFogOfWar::Init() {
    if (!ViewCamera || _fogCamera) return;
    // As a child of the view camera's object, the fog camera follows it without any per-frame
    // copying.
    _fogCamera = MakeOffscreenCamera(GetWorld(), "_Fog Camera", ViewCamera->Object());
    // A view of 60 degrees gets a mask of 65, so a distorted lookup near the screen edge still
    // lands inside the image.
    _fogCamera->fieldOfView = ViewCamera->fieldOfView + ExtraFieldOfView;
    _fogCamera->near = ViewCamera->near;
    _fogCamera->far = ViewCamera->far;
}

void MapFogOfWar::OnPreCull(Camera& camera) {
    if (&camera != ViewCamera.Get()) return;
    if (!_fogCamera) return Init();
    const int width = std::max(static_cast<int>(camera.PixelSize().x) / 4, 1);
    const int height = std::max(static_cast<int>(camera.PixelSize().y) / 4, 1);
    // A 320 by 180 view gives 80 by 45. The lower bound of 1 covers views under four pixels, where
    // the division yields 0.
    if (!_fogTexture || _fogTexture->Width() != width || _fogTexture->Height() != height) {
        _fogTexture = std::make_shared<RenderTexture>(width, height);
    }

    Uniforms& uniforms = GlobalUniforms();
    _fogCamera->target = _fogTexture;  // gives the projection its aspect ratio
    uniforms.SetMatrix("_GlobalMapFogMatrix",
                       ClipToTexture() * _fogCamera->Projection() * _fogCamera->WorldToCamera());

    const RenderTexturePtr undistorted =
        RenderTexture::Temporary(width, height, RenderTexture::DepthBuffer::Present);
    RenderLayers(FogOfWarLayers, undistorted);
    // Must be set before the quad is drawn, because the quad reads this image.
    uniforms.SetTexture("_GlobalMapMaskUndistort", undistorted);
    if (DistortQuad) {
        // Active only during its own pass, so that the view camera, which draws after this, does
        // not show it.
        DistortQuad->SetActive(true);
        RenderLayers(1u << DistortionLayer, _fogTexture);
        DistortQuad->SetActive(false);
    }
    uniforms.SetTexture("_GlobalMapMask", _fogTexture);
}

void MapFogOfWar::RenderLayers(uint32_t layers, RenderTexturePtr target) {
    _fogCamera->layers = layers;
    _fogCamera->target = std::move(target);
    _fogCamera->Render();
}

}  // namespace game
