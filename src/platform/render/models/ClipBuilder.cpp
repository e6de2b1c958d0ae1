/*
 * Turns sparse keyframes, IK targets and gait cycles into evenly spaced samples for each bone.
 * Insert keeps the keyframes sorted while they are collected; Take fits curves through them,
 * builds one pose per sample, lets SolveLimb bend the limbs towards their targets and copies the
 * touched bones into tracks. Keyframed rotations and translations enter a pose before its limbs
 * are solved, because the solver starts from the body they produce. Take moves the clip out, so it
 * must be the last call on a builder.
 */
#include "platform/render/models/ClipBuilder.h"

#include "platform/base/Math.h"
#include "platform/base/math/TwoBoneIk.h"
#include "platform/base/text/HashName.h"
#include "platform/render/models/Skeleton.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <set>

#include <glm/geometric.hpp>

namespace platform {
namespace {

struct Joint {
    Vector3 position;
    Quaternion rotation;
};

// Climbs to the root and composes on the way back. The pose's translations count as offsets from
// the rest position, its rotations as turns within the parent.
Joint InModel(const Skeleton& skeleton, const Pose& pose, int bone) {
    const int parent = skeleton.bones[size_t(bone)].parent;
    const Joint above = parent < 0 ? Joint{{0, 0, 0}, NoRotation} : InModel(skeleton, pose, parent);
    const Vector3 local = skeleton.LocalPosition(bone) + pose.translations[size_t(bone)];
    return {above.position + above.rotation * local, above.rotation * pose.rotations[size_t(bone)]};
}

struct IkGoal {
    Vector3 target;
    std::optional<Vector3> pole;  // default: the bend direction of the rest pose
    bool keepsModelRotation;      // the end bone's rotation is in model space
};

// Starts from the limb's rest shape, carried along by the body, so any earlier rotations of the
// upper and lower bones are overwritten. The upper bone needs a parent of its own, whose rotation
// serves as the body.
void SolveLimb(const Skeleton& skeleton, int end, const IkGoal& goal, Pose& pose) {
    const int lower = skeleton.bones[size_t(end)].parent;
    const int upper = skeleton.bones[size_t(lower)].parent;
    const Quaternion body = InModel(skeleton, pose, skeleton.bones[size_t(upper)].parent).rotation;
    const Vector3 root = InModel(skeleton, pose, upper).position;
    const Vector3 upperBone = skeleton.LocalPosition(lower);
    const Vector3 lowerBone = skeleton.LocalPosition(end);
    const Vector3 straight = Normalized(upperBone + lowerBone);
    // The part of the upper bone perpendicular to the line from root to end, which is the way the
    // limb already bends at rest.
    const Vector3 restPole = upperBone - straight * glm::dot(upperBone, straight);
    const Vector3 middle = root + body * upperBone;
    const TwoBoneRotations turn = SolveTwoBoneIk(root, middle, middle + body * lowerBone, goal.target,
                                                 goal.pole.value_or(body * restPole));
    // Converts the model-space turns to parent space. The upper bone ends up at turn.upper * body
    // in the model, hence the inverse of that in the next line, and the lower bone at turn.lower *
    // body.
    pose.rotations[size_t(upper)] = Inverse(body) * turn.upper * body;
    pose.rotations[size_t(lower)] = Inverse(turn.upper * body) * turn.lower * body;
    if (goal.keepsModelRotation)
        pose.rotations[size_t(end)] = Inverse(turn.lower * body) * pose.rotations[size_t(end)];
}

/// Ankle position during a gait cycle. The foot rolls over heel and toe.
Vector3 FootPosition(const Bone& foot, const ClipBuilder::Step& step, float phase, Quaternion turn) {
    Vector3 ground(0);
    // The fraction of a cycle since landing; whole cycles drop out, so a start of 1.3 acts like
    // 0.3. With start 0 and stance 0.6, phase 0.3 is the middle of the stance and z is 0.
    const float since = phase - step.start - std::floor(phase - step.start);
    if (since <= step.stance) {
        ground.z = step.stance > 0 ? step.length * (0.5f - since / step.stance) : 0;
    } else {
        // The swing's end tangents match the ground speed, so the foot does not slide.
        const float swing = (since - step.stance) / (1 - step.stance);
        // The planted foot moves at -length / stance per cycle and the swing takes 1 - stance of
        // one: length 1 and stance 0.6 give a slope of about -0.67.
        const float slope = -step.length * (1 - step.stance) / step.stance;
        ground.z = Curve{{0, -step.length / 2, slope, slope}, {1, step.length / 2, slope, slope}}.At(swing);
        ground.y = step.height * std::pow(std::sin(std::numbers::pi_v<float> * swing), 2.0f);
    }
    ground.x = foot.position.x < 0 ? -step.aside : step.aside;
    const bool onToe = (turn * Vector3(0, 0, 1)).y < 0;
    // Without a turn the pivot cancels out and the ankle is at foot.position + ground. With one,
    // the heel or toe point holds its place and the ankle swings around it.
    const Vector3 pivot(0, 0, onToe ? foot.toe : foot.heel);
    const Vector3 sole = foot.position - Vector3(0, foot.position.y, 0);
    return sole + ground + pivot + turn * (Vector3(0, foot.position.y, 0) - pivot);
}

}  // namespace

struct ClipBuilder::Path {
    Curve x, y, z;
    Vector3 At(float time) const { return {x.At(time), y.At(time), z.At(time)}; }
};

ClipBuilder::ClipBuilder(std::string name, float length, bool loops) {
    _clip.name = std::move(name);
    _clip.length = length;
    _clip.loops = loops;
}

/// Keyframes past the end of a looping clip wrap around.
void ClipBuilder::Insert(Keyframes& to, const Keyframes& keys) const {
    // In a looping clip of 2 seconds, a key at 2.5 moves to 0.5 and one at 2 moves to 0, where it
    // replaces a key that is already there.
    for (Keyframe key : keys) {
        if (_clip.loops) key.time -= std::floor(key.time / _clip.length) * _clip.length;
        const auto next = std::ranges::lower_bound(to, key.time, {}, &Keyframe::time);
        if (next != to.end() && next->time == key.time) {
            *next = key;
        } else {
            to.insert(next, key);
        }
    }
}

Curve ClipBuilder::Smooth(const std::vector<Curve::Point>& points) const {
    if (!_clip.loops) return Curve::Through(points);
    // Repeating the keyframes on both sides makes the loop seamless.
    std::vector<Curve::Point> cycles;
    for (const int round : {-1, 0, 1}) {
        for (const Curve::Point& it : points)
            cycles.push_back({it.time + float(round) * _clip.length, it.value});
    }
    return Curve::Through(cycles);
}

// The axes are interpolated separately as plain numbers, so Euler keys of 0 and 270 degrees turn
// through 90 and 180, not the short way round.
ClipBuilder::Paths ClipBuilder::Smooth(const std::map<int, Keyframes>& keys) const {
    Paths paths;
    for (const auto& [bone, list] : keys) {
        std::vector<Curve::Point> axes[3];
        for (const Keyframe& key : list) {
            for (int axis = 0; axis < 3; ++axis) axes[axis].push_back({key.time, key.value[axis]});
        }
        paths.emplace(bone, Path{Smooth(axes[0]), Smooth(axes[1]), Smooth(axes[2])});
    }
    return paths;
}

// Whole intervals plus the closing sample: 0.5 seconds give 16. The minimum of one interval leaves
// two samples for even the shortest clip, as SamplePosition needs.
int ClipBuilder::SampleCount() const {
    return std::max(RoundToInt(_clip.length * AnimationClip::SampleRate), 1) + 1;
}
float ClipBuilder::TimeOf(int sample) const {
    return _clip.length * float(sample) / float(SampleCount() - 1);
}

void ClipBuilder::SetCurve(std::string_view parameter, const std::vector<Curve::Point>& points) {
    AnimationClip::ParameterCurve& value = _clip.curves.emplace_back(HashName(parameter));
    const Curve curve = Smooth(points);
    for (int i = 0; i < SampleCount(); ++i) value.values.push_back(curve.At(TimeOf(i)));
}

void ClipBuilder::AddEvent(float time, std::string name) {
    // Events store a phase, not seconds. upper_bound places an event behind others of the same
    // phase, so they keep the order in which they were added.
    const float phase = time / _clip.length;
    _clip.events.insert(std::ranges::upper_bound(_clip.events, phase, {}, &AnimationClip::Event::phase),
                        {phase, std::move(name)});
}

AnimationClip ClipBuilder::Take(const Skeleton& skeleton) {
    const Paths rotations = Smooth(_rotations), translations = Smooth(_translations),
                ikTargets = Smooth(_ikTargets);
    std::set<int> turned;
    for (const auto& [bone, path] : rotations) turned.insert(bone);
    // A foot, or a hand with rotation keys, keeps its rotation in model space; any other end bone
    // follows the lower bone. All three bones of the limb count as turned, since the solver writes
    // them even if they have no keyframes.
    const auto reach = [&](int end, Vector3 target, Pose& pose) {
        const auto pole = _poles.find(end);
        SolveLimb(skeleton, end,
                  {target, pole == _poles.end() ? std::nullopt : std::optional(pole->second),
                   skeleton.bones[size_t(end)].IsFoot() || rotations.contains(end)},
                  pose);
        const int lower = skeleton.bones[size_t(end)].parent;
        turned.insert({end, lower, skeleton.bones[size_t(lower)].parent});
    };
    std::vector<Pose> poses;
    for (int i = 0; i < SampleCount(); ++i) {
        const float time = TimeOf(i);
        Pose& pose = poses.emplace_back(skeleton.bones.size());
        for (const auto& [bone, path] : rotations) pose.rotations[size_t(bone)] = FromEuler(path.At(time));
        for (const auto& [bone, path] : translations) pose.translations[size_t(bone)] = path.At(time);
        for (const auto& [bone, path] : ikTargets) reach(bone, path.At(time), pose);
        for (const auto& [bone, step] : _steps) {
            const Bone& foot = skeleton.bones[size_t(bone)];
            // FootPosition has to read the foot's rotation while it is still in model space; reach
            // then makes it relative to the lower bone.
            reach(bone, FootPosition(foot, step, time / _clip.length, pose.rotations[size_t(bone)]), pose);
        }
    }
    _clip.tracks.resize(skeleton.bones.size());
    // Waits until all poses exist, because reach adds to `turned` while they are built. Each
    // touched bone gets one entry per pose; the lists of the others stay empty.
    for (const Pose& pose : poses) {
        for (const int bone : turned)
            _clip.tracks[size_t(bone)].rotations.push_back(pose.rotations[size_t(bone)]);
        for (const auto& [bone, path] : translations)
            _clip.tracks[size_t(bone)].translations.push_back(pose.translations[size_t(bone)]);
    }
    return std::move(_clip);
}

}  // namespace platform
