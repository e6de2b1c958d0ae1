#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/paint/Quad.h"

#include <array>
#include <vector>

namespace platform {

/// The straight edges between which a canvas shows something: those of the scroll lists around an element,
/// and of a bar that is partly filled. They may lie at any angle.
class ClipArea {
 public:
    /// Shows only the side to which `inward` points. Both lie in the space that the placement leads out of.
    void AddEdge(const Matrix& transform, Vector2 onEdge, Vector2 inward, float fade = 0);
    size_t Edges() const { return _edges.size(); }
    /// Forgets all edges but the first ones.
    void KeepEdges(size_t count) { _edges.resize(count); }

    /// True when these corners certainly span nothing that shows.
    bool Culls(const std::array<Vector2, 4>& corners) const;
    /// What is left of a quad: itself, none, or the pieces of a polygon. Valid until the next call.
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
