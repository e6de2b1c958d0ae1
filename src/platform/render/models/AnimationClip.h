#pragma once

#include "platform/render/models/Pose.h"

#include <string>
#include <vector>

namespace platform {

/// A movement of a skeleton over time. It holds no state: whoever plays it keeps the time. ClipBuilder makes
/// it out of what a model file tells.
struct AnimationClip {
    static constexpr float SampleRate = 30;  // moments a second

    /// What one bone does, at evenly spaced moments from the first to the last of the clip. Empty lists leave
    /// it at rest.
    struct Track {
        std::vector<Quaternion> rotations;
        std::vector<Vector3> translations;
    };
    /// A number that changes along, and the parameter of the animator (AnimatorId) that takes it.
    struct ParameterCurve {
        int parameter;
        std::vector<float> values;
    };
    struct Event {
        float phase;  ///< of the length, 0 to 1
        std::string name;
    };

    std::string name;
    float length = 1;  ///< seconds
    bool loops = false;
    std::vector<Track> tracks;  // one for each bone
    std::vector<ParameterCurve> curves;
    std::vector<Event> events;  // in the order of their times

    /// Mixes into a pose what the clip shows at a part of its length: share 1 replaces the pose.
    void Sample(float phase, float weight, Pose& pose) const;
    /// Replaces only the bones that the clip moves: arms that carry something, over legs that walk.
    void SampleLayer(float phase, Pose& pose) const;
};

/// The value at a part of the way from the first to the last one.
float SampleCurve(const std::vector<float>& values, float phase);

}  // namespace platform
