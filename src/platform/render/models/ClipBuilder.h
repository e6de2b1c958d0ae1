#pragma once

#include "platform/base/math/Curve.h"
#include "platform/render/models/AnimationClip.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Skeleton;

/// Bakes an AnimationClip from sparse keyframes, interpolated with monotone cubic splines. Limbs with a
/// target or a gait cycle are solved with two-bone IK per sample, so planted feet stay put.
class ClipBuilder {
 public:
    struct Keyframe {
        float time;
        Vector3 value;
    };
    using Keyframes = std::vector<Keyframe>;

    /// The gait cycle of one foot.
    struct Step {
        float start;   ///< phase at which it lands
        float stance;  ///< fraction of the clip that it stays planted
        float length;  ///< distance it moves back meanwhile
        float height;  ///< lift during the swing
        float aside;   ///< outward offset from the rest pose
    };

    ClipBuilder(std::string name, float length, bool loops);

    float Length() const { return _clip.length; }

    /// Euler degrees from the rest pose; in model space for a hand or foot with IK.
    void Rotate(int bone, const Keyframes& keys) { Insert(_rotations[bone], keys); }
    void Translate(int bone, const Keyframes& keys) { Insert(_translations[bone], keys); }
    /// Model-space IK target of a hand or foot.
    void SetIkTarget(int bone, const Keyframes& keys) { Insert(_ikTargets[bone], keys); }
    /// Model-space direction in which its elbow or knee bends.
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
