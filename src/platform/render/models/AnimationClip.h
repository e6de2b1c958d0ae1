#pragma once

#include "platform/render/models/Pose.h"

#include <string>
#include <vector>

namespace platform {

/// A skeletal animation, baked to evenly spaced samples by ClipBuilder. Stateless: the player keeps the time.
struct AnimationClip {
    static constexpr float SampleRate = 30;  // per second

    /// The samples of one bone. An empty list leaves it in the rest pose.
    struct Track {
        std::vector<Quaternion> rotations;
        std::vector<Vector3> translations;
    };
    /// A curve that drives the animator parameter with this AnimatorId.
    struct ParameterCurve {
        int parameter;
        std::vector<float> values;
    };
    struct Event {
        float phase;  ///< normalised time
        std::string name;
    };

    std::string name;
    float length = 1;  ///< seconds
    bool loops = false;
    std::vector<Track> tracks;  // one for each bone
    std::vector<ParameterCurve> curves;
    std::vector<Event> events;  // sorted by time

    /// Blends the clip's pose at `phase` into `pose`; weight 1 replaces it.
    void Sample(float phase, float weight, Pose& pose) const;
    /// Override layer: replaces only the bones that the clip animates.
    void SampleLayer(float phase, Pose& pose) const;
};

/// Linear interpolation of evenly spaced samples at `phase` (0 to 1).
float SampleCurve(const std::vector<float>& values, float phase);

}  // namespace platform
