#pragma once

#include "platform/base/math/Curve.h"
#include "platform/render/models/AnimationClip.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Skeleton;

/// Makes a clip out of few keys: smooth between them, and at rest where a value turns back, as limbs do. Legs
/// are told by where their feet go, so that a foot on the ground stays there whatever the body does.
class ClipBuilder {
 public:
    struct Keyframe {
        float time;
        Vector3 value;
    };
    using Keyframes = std::vector<Keyframe>;

    /// The way of a foot that steps again and again.
    struct Step {
        float start;   ///< when it comes down in front, in parts of the clip
        float stance;  ///< how long it stands, likewise
        float length;  ///< how far the ground carries it back meanwhile
        float height;  ///< that it is lifted on its way to the front
        float aside;   ///< outwards from where it rests
    };

    ClipBuilder(std::string name, float length, bool loops);

    float Length() const { return _clip.length; }

    /// A bone's degrees from its rest. Those of a hand or foot that is placed or steps count from the model.
    void Rotate(int bone, const Keyframes& keys) { Insert(_rotations[bone], keys); }
    void Translate(int bone, const Keyframes& keys) { Insert(_translations[bone], keys); }
    /// The joint of a hand or foot comes to these places of the model; the two bones above it follow.
    void SetIkTarget(int bone, const Keyframes& keys) { Insert(_ikTargets[bone], keys); }
    /// Where its elbow or knee gives way to, in the model.
    void SetPole(int bone, Vector3 direction) { _poles[bone] = direction; }
    void SetStep(int bone, const Step& step) { _steps[bone] = step; }
    void SetCurve(std::string_view parameter, const std::vector<Curve::Point>& points);
    void AddEvent(float time, std::string name);

    AnimationClip Take(const Skeleton& skeleton);

 private:
    struct Path;
    using Paths = std::map<int, Path>;

    void Insert(Keyframes& to, const Keyframes& keys) const;
    Curve Smooth(const std::vector<Curve::Point>& points) const;
    Paths Smooth(const std::map<int, Keyframes>& keys) const;
    int SampleCount() const;
    float TimeOf(int sample) const;

    AnimationClip _clip;
    std::map<int, Keyframes> _rotations;
    std::map<int, Keyframes> _translations;
    std::map<int, Keyframes> _ikTargets;
    std::map<int, Vector3> _poles;
    std::map<int, Step> _steps;
};

}  // namespace platform
