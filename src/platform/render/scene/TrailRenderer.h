#pragma once

#include "platform/render/Gradient.h"
#include "platform/render/scene/BillboardBatch.h"
#include "platform/render/scene/Drawable.h"

#include <deque>

namespace platform {

/// Weapon trail: the surface that an edge of its object swept during the last `lifetime` seconds. Inactive
/// until Activate is called.
///
///     "TrailRenderer": { "material": "effects/trail", "base": [0, 0.3, 0], "tip": [0, 0.8, 0] }
class TrailRenderer final : public Drawable {
 public:
    void Read(Fields& fields) override;
    void OnDisable() override;
    void OnLateFrame() override;

    void Activate();
    /// Removes the trail at once.
    void Deactivate();
    /// Keeps following the edge while it fades out, then deactivates.
    void StopSmoothly(float seconds);
    bool IsActive() const { return _opacity > 0; }

    Box WorldBounds() override;
    void Collect(DrawList& list, const Camera& camera) override;

    // The edge, in local space.
    Vector3 base{0, 0, 0};
    Vector3 tip{0, 1, 0};
    float lifetime = 0.2f;
    Gradient gradient{{{1, 1, 1, 0.5f}, {1, 1, 1, 0}}};  ///< over the age; the base is always transparent

 private:
    struct Sample {
        Vector3 base, tip;
        double time;
    };

    std::deque<Sample> _samples;  // newest first
    float _opacity = 0;
    float _fadeRate = 0;
    BillboardBatch _quads;
};

}  // namespace platform
