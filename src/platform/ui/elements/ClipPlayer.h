#pragma once

#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class RectTransform;

/// Moves elements as written down in a template: a dialog that opens, a number that floats up. One clip plays
/// at a time, by game time; what it moved stays where the clip ends. An Animator on the same object can play
/// its clips as the states of a button or a badge.
///
///     "ClipPlayer": { "clips": [ { "name": "open", "tracks": [
///         { "target": "Panel", "property": "scale", "curve": [[0, 0.9], [0.2, 1]] } ] } ] }
class ClipPlayer final : public Component {
 public:
    enum class Property { Alpha, Scale, X, Y, Rotation };
    struct Track {
        void Read(Fields& fields);
        void Show(float time) const;

        Handle<RectTransform> target;
        Property property = Property::Alpha;
        Curve curve;  // over seconds
    };
    struct Clip {
        void Read(Fields& fields);
        float Length() const;
        /// Puts everything where it belongs at this time.
        void Show(float time) const;

        std::string name;
        bool loop = false;
        std::vector<Track> tracks;
    };

    void Read(Fields& fields) override;
    void OnLateFrame() override;

    /// From its start, in place of the present one. A name that it does not know is a mistake and is logged.
    void Play(std::string_view name);
    void Stop() { _clip = nullptr; }
    bool IsPlaying() const { return _clip != nullptr; }
    const Clip* Find(std::string_view name) const;

 private:
    std::vector<Clip> _clips;
    const Clip* _clip = nullptr;  // that plays
    float _time = 0;
};

}  // namespace platform
