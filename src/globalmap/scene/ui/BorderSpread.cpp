#include "globalmap/scene/ui/BorderSpread.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game {
namespace {

/// The distance along the border, counter-clockwise from its lower left corner.
float ToArcLength(Vector2 point, Vector2 size) {
    const bool isBottomOrRight = std::min(point.y, size.x - point.x) < std::min(point.x, size.y - point.y);
    return isBottomOrRight ? point.x + point.y : 2 * (size.x + size.y) - point.x - point.y;
}

Vector2 FromArcLength(float length, Vector2 size) {
    const float half = size.x + size.y;
    length -= 2 * half * std::floor(length / (2 * half));
    if (length > half) return size - FromArcLength(length - half, size);
    return {std::min(length, size.x), std::max(length - size.x, 0.0f)};
}

}  // namespace

// The border is cut open in the widest gap. Along that line, neighbours that are too close merge into
// clusters, each centred on the mean of its members (the pool adjacent violators algorithm).
void SpreadAlongBorder(std::span<Vector2> points, const Rect& border, float spacing) {
    const Vector2 origin(border.x, border.y), size(border.width, border.height);
    const float perimeter = 2 * (size.x + size.y);
    std::vector<std::pair<float, Vector2*>> sorted;
    for (Vector2& point : points) sorted.emplace_back(ToArcLength(point - origin, size), &point);
    std::ranges::sort(sorted);

    size_t first = 0;
    float widest = 0;
    for (size_t i = 0; i < sorted.size(); ++i) {
        const float gap = sorted[i].first - (i > 0 ? sorted[i - 1].first : sorted.back().first - perimeter);
        if (gap > widest) std::tie(widest, first) = std::pair(gap, i);
    }
    for (size_t i = 0; i < first; ++i) sorted[i].first += perimeter;
    std::ranges::sort(sorted);

    struct Cluster {
        float center, count;
    };
    std::vector<Cluster> clusters;
    for (const auto& [length, point] : sorted) {
        Cluster cluster{length, 1};
        for (; !clusters.empty(); clusters.pop_back()) {
            const Cluster& last = clusters.back();
            const float count = last.count + cluster.count;
            if (cluster.center - last.center >= spacing * count / 2) break;
            cluster = {(last.center * last.count + cluster.center * cluster.count) / count, count};
        }
        clusters.push_back(cluster);
    }

    auto next = sorted.begin();
    for (const auto [center, count] : clusters) {
        for (float i = 0; i < count; ++i, ++next)
            *next->second = origin + FromArcLength(center + (i - (count - 1) / 2) * spacing, size);
    }
}

}  // namespace game
