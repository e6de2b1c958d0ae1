#pragma once

#include "platform/animation/AnimationClip.h"
#include "platform/base/math/Curve.h"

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
    struct Key {
        float time;
        Vector3 value;
    };
    using Keys = std::vector<Key>;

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
    void Turn(int bone, const Keys& keys) { Insert(_turns[bone], keys); }
    void Move(int bone, const Keys& keys) { Insert(_moves[bone], keys); }
    /// The joint of a hand or foot comes to these places of the model; the two bones above it follow.
    void Place(int bone, const Keys& keys) { Insert(_places[bone], keys); }
    /// Where its elbow or knee gives way to, in the model.
    void Bend(int bone, Vector3 direction) { _bends[bone] = direction; }
    void SetStep(int bone, const Step& step) { _steps[bone] = step; }
    void SetValue(std::string_view parameter, const std::vector<Curve::Point>& points);
    void AddEvent(float time, std::string name);

    AnimationClip Take(const Skeleton& skeleton);

 private:
    struct Path;
    using Paths = std::map<int, Path>;

    void Insert(Keys& to, const Keys& keys) const;
    Curve Smooth(const std::vector<Curve::Point>& points) const;
    Paths Smooth(const std::map<int, Keys>& keys) const;
    int Moments() const;
    float TimeOf(int moment) const;

    AnimationClip _clip;
    std::map<int, Keys> _turns;
    std::map<int, Keys> _moves;
    std::map<int, Keys> _places;
    std::map<int, Vector3> _bends;
    std::map<int, Step> _steps;
};

}  // namespace platform
