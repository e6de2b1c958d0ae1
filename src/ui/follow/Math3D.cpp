/*
 * Intersects lines and segments in space, and passes canvas scale queries on to a shared helper.
 * The rectangle test tries each edge as a segment, and the segment test first intersects the
 * infinite lines, then checks that the point lies within both segments.
 */
#include "ui/follow/Math3D.h"

#include "platform/base/Math.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"

#include <cmath>

#include <glm/geometric.hpp>

namespace game {
namespace {

constexpr float Tolerance = 0.0001f;

float SquaredLength(Vector3 vector) { return glm::dot(vector, vector); }

}  // namespace

bool Math3D::LineRectIntersection(Vector3& intersection, Vector3 linePoint1, Vector3 linePoint2,
                                  const std::array<Vector3, 4>& rect, float offset) {
    // The first edge hit wins, in this order, even if the line also crosses another edge nearer to
    // its start.
    for (const size_t edge : {1u, 2u, 3u, 0u}) {
        if (InnerLineLineIntersection(intersection, rect[edge], rect[(edge + 1) % 4], linePoint1, linePoint2,
                                      offset))
            return true;
    }
    return false;
}

bool Math3D::InnerLineLineIntersection(Vector3& intersection, Vector3 line1Point1, Vector3 line1Point2,
                                       Vector3 line2Point1, Vector3 line2Point2, float offset) {
    if (!LineLineIntersection(intersection, line1Point1, line1Point2, line2Point1, line2Point2)) return false;
    const auto liesOn = [&](Vector3 from, Vector3 to, float slack) {
        // The point is already on the line, so a positive dot product puts it past the start and
        // the length test keeps it before the end. With a segment of length 5 and a slack of 9, it
        // may be at most 4 from the start, as 16 + 9 = 25.
        return glm::dot(intersection - from, to - from) > 0 &&
               SquaredLength(intersection - from) + slack <= SquaredLength(to - from);
    };
    return liesOn(line2Point1, line2Point2, offset) && liesOn(line1Point1, line1Point2, 0);
}

bool Math3D::LineLineIntersection(Vector3& intersection, Vector3 line1Point1, Vector3 line1Point2,
                                  Vector3 line2Point1, Vector3 line2Point2) {
    const Vector3 direction1 = Normalized(line1Point2 - line1Point1);
    const Vector3 direction2 = Normalized(line2Point2 - line2Point1);
    const Vector3 between = line2Point1 - line1Point1;
    const Vector3 normal = glm::cross(direction1, direction2);
    intersection = {0, 0, 0};
    // The first test rejects skew lines, the second parallel ones, whose cross product vanishes
    // and would make the division below fail.
    if (std::abs(glm::dot(between, normal)) >= Tolerance || SquaredLength(normal) <= Tolerance) return false;
    // The fraction is the distance along the first line. From the origin along x, against a line
    // through (3, -1, 0) along y, it is 3 / 1, giving (3, 0, 0).
    intersection = line1Point1 +
                   direction1 * (glm::dot(glm::cross(between, direction2), normal) / SquaredLength(normal));
    return true;
}

float ScreenScaler::GetCanvasScaleX(const Camera& camera, int canvasWidth) {
    return StringExtensionCanvasExtension::GetCanvasScaleX(camera, static_cast<float>(canvasWidth));
}

float ScreenScaler::GetCanvasScaleY(const Camera& camera, int canvasHeight) {
    return StringExtensionCanvasExtension::GetCanvasScaleY(camera, static_cast<float>(canvasHeight));
}

}  // namespace game
