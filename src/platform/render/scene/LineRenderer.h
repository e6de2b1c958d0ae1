#pragma once

#include "platform/render/Gradient.h"
#include "platform/render/scene/BillboardBatch.h"
#include "platform/render/scene/Drawable.h"

#include <vector>

namespace platform {

/// A camera-facing ribbon through world-space points. Its u coordinate is the distance along it.
class LineRenderer final : public Drawable {
 public:
    void Read(Fields& fields) override;

    /// New points lie at the origin until they are set.
    void SetPointCount(int count) { _points.resize(size_t(count)); }
    void SetPoint(int index, Vector3 location) { _points.at(size_t(index)) = location; }
    const std::vector<Vector3>& Points() const { return _points; }

    float startWidth = 1;
    float endWidth = 1;
    Gradient gradient;  ///< along the line's length
    /// Optional: the fraction of the length at which each colour ends. With them the colours do not blend.
    std::vector<float> colorSteps;

    Box WorldBounds() override;
    void Collect(DrawList& list, const Camera& camera) override;

 private:
    Color ColorAt(float fraction) const;

    std::vector<Vector3> _points;
    BillboardBatch _billboards;
};

}  // namespace platform
