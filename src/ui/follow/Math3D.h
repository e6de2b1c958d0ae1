#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <array>

namespace platform {
class Camera;
}

namespace game {

/// Intersections of coplanar lines. `intersection` is meaningful only when they return true.
struct Math3D {
    /// Where the segment from `linePoint1` to `linePoint2` crosses an edge of the quadrilateral.
    static bool LineRectIntersection(Vector3& intersection, Vector3 linePoint1, Vector3 linePoint2,
                                     const std::array<Vector3, 4>& rect, float offset);
    /// Of two segments. The second must reach beyond the first by `offset`, a difference of squared
    /// distances.
    static bool InnerLineLineIntersection(Vector3& intersection, Vector3 line1Point1, Vector3 line1Point2,
                                          Vector3 line2Point1, Vector3 line2Point2, float offset);
    /// Of two infinite lines; false when they are parallel or skew.
    static bool LineLineIntersection(Vector3& intersection, Vector3 line1Point1, Vector3 line1Point2,
                                     Vector3 line2Point1, Vector3 line2Point2);
};

/// World units per canvas unit for a canvas that fills a camera's view.
struct ScreenScaler {
    static float GetCanvasScaleX(const Camera& camera, int canvasWidth);
    static float GetCanvasScaleY(const Camera& camera, int canvasHeight);
    static Vector3 GetCanvasScale(const Camera& camera, int canvasWidth) {
        return Vector3(GetCanvasScaleY(camera, canvasWidth));
    }
};

}  // namespace game
