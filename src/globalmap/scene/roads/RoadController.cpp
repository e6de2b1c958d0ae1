/*
 * Turns two map positions into a curved, drawn road. Generate samples the curve into Positions,
 * filtering by ground and border, and then copies the points to the line renderer it is given.
 * Positions is shared by all roads and holds just the latest one, so a caller that needs the
 * points must take them before the next Generate. Clear and SetProgress touch only the renderer.
 */
#include "globalmap/scene/roads/RoadController.h"

#include "globalmap/scene/MapHelpers.h"
#include "platform/base/Math.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/scene/Fields.h"
#include "ui/follow/MapBorder.h"
#include "ui/tweens/SplineAnimation.h"

namespace game {
namespace {
constexpr float SampleSpacing = 0.2f;
}

void RoadController::Read(Fields& fields) {
    fields.Need("mapBorder", MapBorder);
    fields.Need("walkLine", WalkLineRenderer);
    fields.Need("homeAssaultLine", HomeAssaultLineRenderer);
}

void RoadController::Generate(Vector2 from, Vector2 to, float signA, float signB,
                              LineRenderer& lineRenderer) {
    const Vector3 start = MapToWorld(from), end = MapToWorld(to);
    const float length = Length(end - start);
    const Vector3 direction = Normalized(end - start);
    // A fifth of the length, at right angles: a road 10 long heading along +x gets (0, 0, -2).
    const Vector3 offset = Vector3(direction.z, 0, -direction.x) * ((length + length) / 10);
    const Vector3 mid = (start + end) / 2.0f;
    const Vector3 first = (start + mid) / 2.0f + offset * signA;
    const Vector3 second = (mid + end) / 2.0f + offset * signB;

    Positions.clear();
    const auto keepOverGround = [this](Vector3 sample) {
        if (!GroundHeight(GetWorld(), {sample.x, sample.z})) return;
        Positions.push_back(MapBorder->GetPoint({sample.x, RoadHeight, sample.z}));
    };
    const int count = TruncateToInt(length / SampleSpacing);
    // The start is left out, and the last two steps are skipped in favour of the exact end. A
    // length of 10 gives 50 steps and samples 1 to 48. Below three steps only the end remains.
    for (int i = 1; i <= count - 2; ++i) {
        keepOverGround(
            SplineAnimation::CubicSplineDraw3D(start, first, second, end, float(i) / float(count)));
    }
    keepOverGround(end);

    lineRenderer.SetPointCount(static_cast<int>(Positions.size()));
    for (size_t i = 0; i < Positions.size(); ++i) lineRenderer.SetPoint(static_cast<int>(i), Positions[i]);
    lineRenderer.SetEnabled(true);
}

void RoadController::Clear(LineRenderer& lineRenderer) {
    lineRenderer.SetEnabled(false);
    lineRenderer.SetPointCount(0);
}

void RoadController::SetProgress(LineRenderer& lineRenderer, float fraction) {
    std::vector<float>& steps = lineRenderer.colorSteps;
    // A hidden line or one without steps is left as it is.
    if (lineRenderer.IsEnabled() && !steps.empty()) steps.front() = fraction;
}

}  // namespace game
