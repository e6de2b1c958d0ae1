#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/paint/Quad.h"

#include <array>
#include <vector>

namespace platform {

/// A convex clip region made of half-planes at any angle, for masks and partial fills. Quads are clipped on
/// the CPU, so clipping costs no draw call.
class ClipArea {
 public:
    /// Keeps the side to which `inward` points. Both vectors are in the local space of `transform`.
    void AddEdge(const Matrix& transform, Vector2 onEdge, Vector2 inward, float fade = 0);
    size_t Edges() const { return _edges.size(); }
    /// Drops all but the first `count` edges.
    void KeepEdges(size_t count) { _edges.resize(count); }

    /// Conservative: true only when the quad is entirely outside.
    bool Culls(const std::array<Vector2, 4>& corners) const;
    /// The quads that remain after clipping. Valid until the next call.
    const std::vector<Quad>& Clip(const Quad& quad);

 private:
    struct Edge {
        Vector2 normal;  // points inward
        float distance;
        float fade;  // width of the band in which alpha falls to zero
        float Inside(Vector2 point) const { return normal.x * point.x + normal.y * point.y - distance; }
    };
    using Polygon = std::vector<QuadVertex>;
    static void ClipPolygon(Polygon& polygon, const Edge& edge);
    void AddFaded(Polygon polygon, size_t firstEdge);

    std::vector<Edge> _edges;
    std::vector<Quad> _pieces;
};

}  // namespace platform
