/*
 * Cuts quads against a set of half-planes and returns what remains as quads. AddEdge stores each
 * edge already transformed, so later transforms leave it in place. Clip drops a quad or passes it
 * whole where it can; otherwise ClipPolygon cuts a polygon edge by edge, and AddFaded scales alpha
 * in the fade bands and fills _pieces, the buffer that Clip returns.
 */
#include "platform/ui/paint/ClipArea.h"

#include "platform/base/Math.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float OnEdge = 0.01f;  // tolerance: lists and their rows share edges

uint32_t Mix(uint32_t from, uint32_t to, float factor) {
    if (from == to) return from;
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const float a = static_cast<float>(from >> shift & 255), b = static_cast<float>(to >> shift & 255);
        mixed |= static_cast<uint32_t>(std::lround(a + (b - a) * factor)) << shift;
    }
    return mixed;
}

QuadVertex Mix(const QuadVertex& from, const QuadVertex& to, float factor) {
    return {from.position + (to.position - from.position) * factor, from.uv + (to.uv - from.uv) * factor,
            Mix(from.color, to.color, factor)};
}

}  // namespace

void ClipArea::AddEdge(const Matrix& transform, Vector2 onEdge, Vector2 inward, float fade) {
    const Vector2 x(transform[0]), y(transform[1]);
    // The edge's direction is transformed and the normal derived from it, because a transformed
    // normal is no longer perpendicular once the axes scale differently. A mirroring transform
    // needs the flip below.
    const Vector2 along = x * -inward.y + y * inward.x;
    Vector2 normal = Normalized(Vector2(along.y, -along.x));
    const Vector2 inside = x * inward.x + y * inward.y;
    if (normal.x * inside.x + normal.y * inside.y < 0) normal = -normal;
    const Vector2 at = x * onEdge.x + y * onEdge.y + Vector2(transform[3]);
    _edges.push_back({normal, normal.x * at.x + normal.y * at.y, fade * Length(inside)});
}

bool ClipArea::Culls(const std::array<Vector2, 4>& corners) const {
    return std::ranges::any_of(_edges, [&](const Edge& edge) {
        // All four corners must be beyond the same edge; a quad that only two edges together
        // exclude is kept.
        return std::ranges::all_of(corners, [&](Vector2 it) { return edge.Inside(it) < -1; });
    });
}

const std::vector<Quad>& ClipArea::Clip(const Quad& quad) {
    _pieces.clear();
    bool isInside = true;
    for (const Edge& edge : _edges) {
        const auto outside = std::ranges::count_if(
            quad, [&](const QuadVertex& it) { return edge.Inside(Vector2(it.position)) < -OnEdge; });
        if (outside == 4) return _pieces;
        // Inside means past the fade band too, so such a quad needs neither cutting nor a change
        // of alpha.
        isInside = isInside && std::ranges::all_of(quad, [&](const QuadVertex& it) {
                       return edge.Inside(Vector2(it.position)) >= edge.fade - OnEdge;
                   });
    }
    if (isInside) {
        _pieces.push_back(quad);
        return _pieces;
    }
    Polygon polygon(quad.begin(), quad.end());
    for (const Edge& edge : _edges) ClipPolygon(polygon, edge);
    AddFaded(std::move(polygon), 0);
    return _pieces;
}

/// Splits the polygon where each fade band begins, so that vertex alpha is linear within every piece, and
/// adds the pieces as fans of quads.
void ClipArea::AddFaded(Polygon polygon, size_t firstEdge) {
    for (size_t i = firstEdge; i < _edges.size() && !polygon.empty(); ++i) {
        const Edge& edge = _edges[i];
        if (edge.fade <= 0) continue;
        Polygon band = polygon;
        ClipPolygon(band, {-edge.normal, -edge.distance - edge.fade, 0});
        for (QuadVertex& vertex : band) {
            const float opacity = Clamp01(edge.Inside(Vector2(vertex.position)) / edge.fade);
            // With a fade of 20, a vertex 5 units inside keeps a quarter of its alpha. The colour
            // channels are equal on both sides and stay as they are.
            vertex.color = Mix(vertex.color & 0x00ffffff, vertex.color, opacity);
        }
        // The band meets the later edges by itself, so that where two fades cross, their opacities
        // multiply.
        AddFaded(std::move(band), i + 1);
        ClipPolygon(polygon, {edge.normal, edge.distance + edge.fade, 0});
    }
    // Five vertices give 0 1 2 3 and 0 3 4 4: an odd count ends in a quad with a repeated corner.
    for (size_t i = 1; i + 1 < polygon.size(); i += 2) {
        const size_t last = std::min(i + 2, polygon.size() - 1);
        _pieces.push_back({polygon[0], polygon[i], polygon[i + 1], polygon[last]});
    }
}

/// One step of Sutherland-Hodgman clipping.
void ClipArea::ClipPolygon(Polygon& polygon, const Edge& edge) {
    static Polygon inside;
    inside.clear();
    for (size_t i = 0; i < polygon.size(); ++i) {
        const QuadVertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        const float a = edge.Inside(Vector2(from.position)), b = edge.Inside(Vector2(to.position));
        if (a >= 0) inside.push_back(from);
        // The crossing is where the distance reaches zero: from 3 inside to 1 outside, 3 / 4 of
        // the way.
        if ((a < 0) != (b < 0)) inside.push_back(Mix(from, to, a / (a - b)));
    }
    polygon.swap(inside);
}

}  // namespace platform
