#pragma once

#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class RectTransform;

/// Plays keyframed UI animation clips from a template, one at a time, in game time; the last pose holds. An
/// Animator on the same object can play the clips as its states.
///
///     "ClipPlayer": { "clips": [ { "name": "open", "tracks": [
///         { "target": "Panel", "property": "scale", "curve": [[0, 0.9], [0.2, 1]] } ] } ] }
class ClipPlayer final : public Component {
 public:
    enum class Property { Alpha, Scale, X, Y, Rotation };
    struct Track {
        void Read(Fields& fields);
        void Apply(float time) const;

        Handle<RectTransform> target;
        Property property = Property::Alpha;
        Curve curve;  // over seconds
    };
    struct Clip {
        void Read(Fields& fields);
        float Length() const;
        /// Applies the pose at this time.
        void Apply(float time) const;

        std::string name;
        bool loop = false;
        std::vector<Track> tracks;
    };

    void Read(Fields& fields) override;
    void OnLateFrame() override;

    /// Restarts with this clip. An unknown name logs an error.
    void Play(std::string_view name);
    void Stop() { _clip = nullptr; }
    bool IsPlaying() const { return _clip != nullptr; }
    const Clip* Find(std::string_view name) const;

 private:
    std::vector<Clip> _clips;
    const Clip* _clip = nullptr;  // playing, or null
    float _time = 0;
};

}  // namespace platform
