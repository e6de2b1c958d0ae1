/*
 * Resizes rects, fits a canvas to its camera's view, and converts positions between world, screen
 * and canvas. The conversions first branch on the canvas mode: a world canvas yields zero and an
 * overlay canvas works directly in pixels. For a camera canvas they cast a ray through a screen
 * point, intersect it with the canvas plane in local coordinates and turn the hit into a world
 * point.
 */
#include "ui/extensions/StringExtensionCanvasExtension.h"

#include "platform/base/Math.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

#include <cmath>

namespace game {
namespace {

/// Where the ray intersects the canvas plane, in canvas-local coordinates.
Vector3 IntersectCanvas(const Canvas& canvas, const Ray& ray) {
    Vector2 point{0, 0};
    canvas.GetRect()->Raycast(ray, point);
    return {point, 0};
}

}  // namespace

void StringExtensionCanvasExtension::SetSafeActive(SceneObject& sceneObject, bool active) {
    if (sceneObject.IsActive() != active) sceneObject.SetActive(active);
}

void StringExtensionCanvasExtension::SetSize(RectTransform& rect, Vector2 newSize) { rect.SetSize(newSize); }
void StringExtensionCanvasExtension::SetWidth(RectTransform& rect, float width) {
    rect.SetSize({width, rect.Size().y});
}
void StringExtensionCanvasExtension::SetHeight(RectTransform& rect, float height) {
    rect.SetSize({rect.Size().x, height});
}

float StringExtensionCanvasExtension::GetCanvasScaleX(const Camera& camera, float canvasWidth) {
    // The right edge of the view lies half a view width from the camera, hence the doubling: a
    // half width of 50 and a canvas width of 1000 give 0.1. Just world x is compared, so the
    // camera's right must be world +x.
    const Vector3 edge = camera.ScreenToWorld({camera.PixelSize().x, 0, 0});
    return (edge.x - camera.Object()->Position().x) * 2 / canvasWidth;
}

float StringExtensionCanvasExtension::GetCanvasScaleY(const Camera& camera, float canvasHeight) {
    // The same from the top edge, which needs the camera's up to be world +y.
    const Vector3 edge = camera.ScreenToWorld({0, camera.PixelSize().y, 0});
    return (edge.y - camera.Object()->Position().y) * 2 / canvasHeight;
}

void StringExtensionCanvasExtension::RescaleCanvas(Canvas& canvas) {
    const Camera* camera = canvas.GetCamera();
    if (!camera) return;
    const float scale = GetCanvasScaleX(*camera, std::trunc(canvas.PixelSize().x));
    RectTransform& rect = *canvas.GetRect();
    rect.Object()->SetLocalScale(Vector3(scale));
    // One scale, taken from the width, serves both axes, so the height has to follow the aspect: a
    // width of 1600 at an aspect of 1.6 becomes 1000 high.
    SetHeight(rect, rect.Size().x / camera->Aspect());
}

Vector3 StringExtensionCanvasExtension::PositionFromWorldToCanvas(const Canvas& canvas, Vector3 worldPosition,
                                                                  const Camera& worldCamera) {
    if (canvas.GetMode() == Canvas::Mode::World) return {0, 0, 0};
    const Vector3 point = worldCamera.WorldToScreen(worldPosition);
    if (canvas.IsOverlay()) return point;
    // The given camera projects the point, but the overload taking a screen point casts the ray
    // back through the canvas's own camera setting.
    return canvas.Object()->ToWorld(PositionFromPointerToCanvas(canvas, Vector2(point)));
}

Vector3 StringExtensionCanvasExtension::PositionFromPointerToCanvas(const Canvas& canvas,
                                                                    const Camera* camera) {
    if (canvas.GetMode() == Canvas::Mode::World) return {0, 0, 0};
    const Vector2 pointer = canvas.GetWorld().Single<Pointers>().Position();
    if (canvas.IsOverlay() || !camera) return {pointer, 0};
    return canvas.Object()->ToWorld(IntersectCanvas(canvas, camera->ScreenRay(pointer)));
}

Vector3 StringExtensionCanvasExtension::PositionFromPointerToCanvas(const Canvas& canvas,
                                                                    Vector2 screenPoint) {
    return IntersectCanvas(canvas, canvas.ScreenRay(screenPoint));
}

Vector3 StringExtensionCanvasExtension::PositionFromCanvasToWorld(const Canvas& canvas, Vector3 position,
                                                                  const Camera& camera) {
    if (canvas.GetMode() == Canvas::Mode::World) return {0, 0, 0};
    if (canvas.IsOverlay()) return camera.ScreenToWorld(position);
    // Going through the screen drops the point's own depth; the result is where its line of sight
    // meets the canvas.
    const Ray ray = camera.ScreenRay(camera.WorldToScreen(position));
    return canvas.Object()->ToWorld(IntersectCanvas(canvas, ray));
}

}  // namespace game
