/*
 * Looks up baked samples at a phase from 0 to 1 and writes them into a pose or returns a curve
 * value. SamplePosition turns the phase into a lower index and a factor, and At and SampleCurve
 * mix the two neighbours with them. Sample writes the bone of every track, while SampleLayer
 * leaves bones without samples as they are.
 */
#include "platform/render/models/AnimationClip.h"

#include "platform/base/Math.h"

#include <algorithm>

namespace platform {
namespace {

/// The lower of two neighbouring samples, and the interpolation factor.
struct SamplePosition {
    size_t index;
    float factor;

    // Needs at least two samples, or count - 2 wraps around. Capping the index keeps index + 1
    // inside the list: with 31 samples, phase 1 gives at 30, index 29 and factor 1.
    SamplePosition(float phase, size_t count) {
        const float at = Clamp01(phase) * float(count - 1);
        index = std::min(size_t(at), count - 2);
        factor = at - float(index);
    }
};

Quaternion At(const std::vector<Quaternion>& rotations, float phase) {
    const SamplePosition sample(phase, rotations.size());
    return NormalizedLerp(rotations[sample.index], rotations[sample.index + 1], sample.factor);
}

Vector3 At(const std::vector<Vector3>& translations, float phase) {
    const SamplePosition sample(phase, translations.size());
    return Lerp(translations[sample.index], translations[sample.index + 1], sample.factor);
}

}  // namespace

float SampleCurve(const std::vector<float>& values, float phase) {
    const SamplePosition sample(phase, values.size());
    return Lerp(values[sample.index], values[sample.index + 1], sample.factor);
}

// A bone without samples is pulled towards the rest pose, not skipped. The pose needs an entry for
// each track.
void AnimationClip::Sample(float phase, float weight, Pose& pose) const {
    for (size_t bone = 0; bone < tracks.size(); ++bone) {
        const Track& track = tracks[bone];
        const Quaternion turn = track.rotations.empty() ? NoRotation : At(track.rotations, phase);
        const Vector3 move = track.translations.empty() ? Vector3(0) : At(track.translations, phase);
        pose.rotations[bone] = weight < 1 ? NormalizedLerp(pose.rotations[bone], turn, weight) : turn;
        pose.translations[bone] = weight < 1 ? Lerp(pose.translations[bone], move, weight) : move;
    }
}

void AnimationClip::SampleLayer(float phase, Pose& pose) const {
    for (size_t bone = 0; bone < tracks.size(); ++bone) {
        if (!tracks[bone].rotations.empty()) pose.rotations[bone] = At(tracks[bone].rotations, phase);
        if (!tracks[bone].translations.empty())
            pose.translations[bone] = At(tracks[bone].translations, phase);
    }
}

}  // namespace platform
