#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

namespace platform {
class Camera;
class Canvas;
class RectTransform;
class SceneObject;
}  // namespace platform

namespace game {

/// Helpers for scene objects, rect transforms and canvas coordinates.
class StringExtensionCanvasExtension {
 public:
    StringExtensionCanvasExtension() = delete;

    /// Writes the object's own flag only when it differs.
    static void SetSafeActive(SceneObject& sceneObject, bool active);

    // The pivot stays in place.
    static void SetSize(RectTransform& rect, Vector2 newSize);
    static void SetWidth(RectTransform& rect, float width);
    static void SetHeight(RectTransform& rect, float height);

    /// World units per canvas unit, horizontally and vertically.
    static float GetCanvasScaleX(const Camera& camera, float canvasWidth);
    static float GetCanvasScaleY(const Camera& camera, float canvasHeight);
    /// Makes a canvas as large as the view of its camera.
    static void RescaleCanvas(Canvas& canvas);

    // Positions are pixels for an overlay canvas and world points for a camera canvas. A world-space canvas
    // gives zero.
    static Vector3 PositionFromWorldToCanvas(const Canvas& canvas, Vector3 worldPosition,
                                             const Camera& worldCamera);
    static Vector3 PositionFromPointerToCanvas(const Canvas& canvas, const Camera* camera);
    static Vector3 PositionFromCanvasToWorld(const Canvas& canvas, Vector3 position, const Camera& camera);
    /// In canvas-local coordinates.
    static Vector3 PositionFromPointerToCanvas(const Canvas& canvas, Vector2 screenPoint);
};

}  // namespace game
