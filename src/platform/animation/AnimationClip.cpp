/*
 * Samples evenly spaced values at a position from 0 to 1 and blends the results into a pose.
 * Moment turns the position into a pair of neighbouring samples, which At and ValueAt interpolate.
 * Mix treats a bone without samples as being at rest, while Cover leaves such a bone as the pose
 * already has it.
 */
#include "platform/animation/AnimationClip.h"

#include "platform/base/Math.h"

#include <algorithm>

namespace platform {
namespace {

/// Two neighbouring moments and the way between them.
struct Moment {
    size_t index;
    float factor;

    // Needs at least two samples. With 5 samples, part 0.6 gives 2.4, so index 2 and factor 0.4;
    // part 1 gives 4, which is held at index 3 with factor 1, so index + 1 stays in range.
    Moment(float part, size_t count) {
        const float at = Clamp01(part) * float(count - 1);
        index = std::min(size_t(at), count - 2);
        factor = at - float(index);
    }
};

Quaternion At(const std::vector<Quaternion>& turns, float part) {
    const Moment moment(part, turns.size());
    return NormalizedLerp(turns[moment.index], turns[moment.index + 1], moment.factor);
}

Vector3 At(const std::vector<Vector3>& moves, float part) {
    const Moment moment(part, moves.size());
    return Lerp(moves[moment.index], moves[moment.index + 1], moment.factor);
}

}  // namespace

float ValueAt(const std::vector<float>& values, float part) {
    const Moment moment(part, values.size());
    return Lerp(values[moment.index], values[moment.index + 1], moment.factor);
}

void AnimationClip::Mix(float part, float share, Pose& pose) const {
    for (size_t bone = 0; bone < tracks.size(); ++bone) {
        const Track& track = tracks[bone];
        const Quaternion turn = track.turns.empty() ? NoRotation : At(track.turns, part);
        const Vector3 move = track.moves.empty() ? Vector3(0) : At(track.moves, part);
        // A full share overwrites the pose, so its former content does not matter then.
        pose.turns[bone] = share < 1 ? NormalizedLerp(pose.turns[bone], turn, share) : turn;
        pose.moves[bone] = share < 1 ? Lerp(pose.moves[bone], move, share) : move;
    }
}

void AnimationClip::Cover(float part, Pose& pose) const {
    for (size_t bone = 0; bone < tracks.size(); ++bone) {
        if (!tracks[bone].turns.empty()) pose.turns[bone] = At(tracks[bone].turns, part);
        if (!tracks[bone].moves.empty()) pose.moves[bone] = At(tracks[bone].moves, part);
    }
}

}  // namespace platform
