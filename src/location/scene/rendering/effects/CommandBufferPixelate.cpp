/*
 * Hides a spot on a character behind coarse pixels. Init subscribes to quality changes, and
 * QualitySet then attaches a capture step to each camera concerned, which copies the image into a
 * small texture and binds it globally. After such a camera has rendered, OnCameraRendered draws a
 * rectangle over the tracked point. GridSize fixes both the texture size and the rectangle's
 * alignment, so the two match.
 */
#include "location/scene/rendering/effects/CommandBufferPixelate.h"

#include "app/GameManager.h"
#include "location/model/LocationViewDescription.h"
#include "platform/render/Blit.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "ui/GraphicsQuality.h"

#include <cmath>

namespace game {
namespace {

constexpr int PixelsInHeight = 64;

// A height of 1080 gives 1080 / 64 = 16; heights below 64 would give 0 and are raised to 1, as
// this is used as a divisor.
int PixelSize(Vector2 imageSize) { return std::max(static_cast<int>(imageSize.y) / PixelsInHeight, 1); }

}  // namespace

Vector2 CommandBufferPixelate::GridSize(Vector2 imageSize) {
    // For 1920 x 1080 the pixel size is 16, which gives 120 columns and 67 rows, the half row
    // being cut off.
    const int pixelSize = PixelSize(imageSize);
    return {std::max(static_cast<int>(imageSize.x) / pixelSize, 1),
            std::max(static_cast<int>(imageSize.y) / pixelSize, 1)};
}

Rect CommandBufferPixelate::CensorRect(Vector2 imageSize, Vector2 position) {
    const auto round = [](Vector2 it) { return Vector2(RoundToInt(it.x), RoundToInt(it.y)); };
    const Vector2 center = round(position / static_cast<float>(PixelSize(imageSize)));
    // Dividing by the truncated grid makes the cells fill the image exactly: 1080 / 67 is about
    // 16.12, not 16.
    const Vector2 cell = imageSize / GridSize(imageSize);
    // For 1920 x 1080 and position (960, 540) the centre is cell (60, 34). The low corner is (912,
    // 516) and the high one (992, 564), a rectangle of 80 x 48. Rounding the corners rather than
    // the size keeps the edges on cell borders.
    const Vector2 low = round(cell * (center - Vector2(3, 2)));
    const Vector2 high = round(cell * (center + Vector2(2, 1)));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void CommandBufferPixelate::Read(Fields& fields) {
    fields.Need("genTransform", GenTransform);
    fields.Need("material", Material);
}

void CommandBufferPixelate::OnEnable() {
    GetWorld().Single<Renderer>().AfterCamera.Add<&CommandBufferPixelate::OnCameraRendered>(this);
}

void CommandBufferPixelate::OnDisable() {
    GetWorld().Single<Renderer>().AfterCamera.Remove<&CommandBufferPixelate::OnCameraRendered>(this);
}

void CommandBufferPixelate::Init(GameManager& manager, const LocationViewDescription& location) {
    // Drops the captures and the subscription of an earlier Init, so calling it again does not
    // register twice.
    Dispose();
    _manager = &manager;
    _hasWetGround = !location.LayerWetTexPath().empty();
    manager.QualityChanged.Selected.Add<&CommandBufferPixelate::QualityChangedOnSelected>(this);
    QualitySet(manager.QualityChanged.Item());
}

void CommandBufferPixelate::Dispose() {
    RemoveCaptures();
    if (_manager)
        _manager->QualityChanged.Selected.Remove<&CommandBufferPixelate::QualityChangedOnSelected>(this);
}

void CommandBufferPixelate::QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                                     const GraphicsQuality* const& quality) {
    QualitySet(quality);
}

void CommandBufferPixelate::QualitySet(const GraphicsQuality* quality) {
    if (!quality) return;
    // Quality levels are compared by address, so the pointer has to refer to the shared
    // GraphicsQuality objects.
    _reflection = quality == &GraphicsQuality::Ultra && _hasWetGround;
    // Runs before the new captures are added, so changing the quality does not stack buffers on a
    // camera.
    RemoveCaptures();
    if (quality == &GraphicsQuality::Low || !GameCamera) return;
    AddCapture(*GameCamera);
    if (_reflection && ReflectionCamera) AddCapture(*ReflectionCamera);
}

void CommandBufferPixelate::AddCapture(Camera& camera) {
    // The reflection is captured with the game camera's grid too.
    const Vector2 grid = GridSize(GameCamera->PixelSize());
    const auto texture =
        std::make_shared<RenderTexture>(static_cast<int>(grid.x), static_cast<int>(grid.y),
                                        RenderTexture::DepthBuffer::None, Texture::Filter::Point);
    const auto buffer = std::make_shared<CommandBuffer>();
    buffer->name = "Grab screen for pixelate";
    // The step shares ownership of the texture, which therefore lives as long as the buffer.
    buffer->steps.push_back([texture](Camera&) {
        CopyFramebufferTo(*texture);
        GlobalUniforms().SetTexture("_PixelateTexture", texture);
    });
    camera.afterTransparent.push_back(buffer);
    _captures.push_back({&camera, buffer});
}

void CommandBufferPixelate::RemoveCaptures() {
    if (_captures.empty()) return;
    for (const Capture& capture : std::exchange(_captures, {})) {
        // The camera may have been destroyed before this component, and its list with it.
        if (capture.camera) std::erase(capture.camera->afterTransparent, capture.buffer);
    }
    GlobalUniforms().SetTexture("_PixelateTexture", nullptr);
}

void CommandBufferPixelate::OnCameraRendered(Camera& camera) {
    const bool censored = &camera == GameCamera.Get() || (_reflection && &camera == ReflectionCamera.Get());
    if (!censored || !GenTransform) return;
    DrawRect(*Material, CensorRect(camera.PixelSize(), camera.WorldToScreen(GenTransform->Position())));
}

}  // namespace game
