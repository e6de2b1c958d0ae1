/*
 * Keeps points within a polygonal border, treating world x and z as the polygon's x and y.
 */
#include "ui/follow/MapBorder.h"

#include "platform/scene/Fields.h"

namespace game {

void MapBorder::Read(Fields& fields) {
    std::vector<Vector2> corners;
    fields.Need("polygon", corners);
    fields.Get("points", PointsList);
    if (!corners.empty()) Polygon = platform::Polygon(std::move(corners));
}

Vector3 MapBorder::GetPoint(Vector3 rowPoint) const {
    const Vector2 point(rowPoint.x, rowPoint.z);
    Vector2 hit;
    // The ray runs towards z = 0, and in the positive direction from z = 0 itself; x and height
    // stay unchanged.
    if (Polygon.Contains(point) || !Polygon.Raycast(point, {0, point.y > 0 ? -1 : 1}, hit)) return rowPoint;
    return {hit.x, rowPoint.y, hit.y};
}

}  // namespace game
