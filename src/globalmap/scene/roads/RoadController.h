#pragma once

#include "ui/ControllerBase.h"

#include <vector>

namespace platform {
class LineRenderer;
}

namespace game {

class MapBorder;

/// Lays and draws the roads of the global map: the player's and the raiders'.
class RoadController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;

    /// Samples a cubic Bézier curve between two map positions, every 0.2 units. Its control points lie beside
    /// the first and third quarter of the straight line, to the right for a sign of +1: equal signs give a
    /// bow, opposite ones an S. Samples without ground are dropped, those outside the border moved onto it.
    void Generate(Vector2 from, Vector2 to, float signA, float signB, LineRenderer& lineRenderer);
    static void Clear(LineRenderer& lineRenderer);
    /// Moves the boundary between the line's two colours to a fraction of its length.
    static void SetProgress(LineRenderer& lineRenderer, float fraction);

    Handle<game::MapBorder> MapBorder;
    Handle<LineRenderer> WalkLineRenderer;
    Handle<LineRenderer> HomeAssaultLineRenderer;
    /// The points of the last road generated.
    std::vector<Vector3> Positions;
};

}  // namespace game
