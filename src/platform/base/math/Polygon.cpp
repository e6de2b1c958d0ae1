/*
 * Tests points and rays against a polygon by visiting each edge, with the last corner joined to
 * the first. Without corners both queries return false.
 */
#include "platform/base/math/Polygon.h"

#include <limits>

namespace platform {
namespace {

float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

}  // namespace

/// Even-odd rule. An edge includes its lower end only, so a vertex counts once.
bool Polygon::Contains(Vector2 point) const {
    bool inside = false;
    for (size_t i = 0; i < _corners.size(); ++i) {
        const Vector2 a = _corners[i];
        const Vector2 b = _corners[(i + 1) % _corners.size()];
        // Skips edges that do not cross the point's height, among them horizontal ones, so the
        // division below is never by zero.
        if ((a.y > point.y) == (b.y > point.y)) continue;
        if (point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

bool Polygon::Raycast(Vector2 origin, Vector2 direction, Vector2& at) const {
    float nearest = std::numeric_limits<float>::infinity();
    for (size_t i = 0; i < _corners.size(); ++i) {
        const Vector2 start = _corners[i];
        const Vector2 side = _corners[(i + 1) % _corners.size()] - start;
        const float turn = Cross(direction, side);
        if (turn == 0) continue;  // parallel; the adjacent edges cover its ends
        // Measured in lengths of direction, which need not be normalized: from (2, 2) along (0,
        // -2) an edge at y = 1 gives 0.5.
        const float along = Cross(start - origin, side) / turn;
        const float share = Cross(start - origin, direction) / turn;
        // Both ends count, so a ray through a corner is not lost.
        if (along >= 0 && along < nearest && share >= 0 && share <= 1) nearest = along;
    }
    if (nearest == std::numeric_limits<float>::infinity()) return false;
    at = origin + direction * nearest;
    return true;
}

}  // namespace platform
