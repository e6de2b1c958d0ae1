/*
 * Fills a line renderer with 41 points of a parabola that is symmetric about x = 0, at a constant
 * height.
 */
#include "location/scene/generation/GeneratePoints.h"

#include "platform/render/scene/LineRenderer.h"
#include "platform/scene/Fields.h"

namespace game {

void GeneratePoints::Read(Fields& fields) { fields.Need("line", Line); }

void GeneratePoints::GenerateLine() {
    constexpr int PointsPerSide = 20;
    Line->SetPointCount(2 * PointsPerSide + 1);
    for (int i = -PointsPerSide; i <= PointsPerSide; ++i) {
        // x runs from -32 to 32, and z reaches 1024 / 20 = 51.2 at both ends.
        const float x = static_cast<float>(i) * 1.6f;
        Line->SetPoint(i + PointsPerSide, {x, 0.5f, x * x / 20});
    }
}

}  // namespace game
