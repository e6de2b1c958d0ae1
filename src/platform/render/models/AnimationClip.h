#pragma once

#include "platform/base/Vector.h"

#include <string>
#include <vector>

namespace platform {

/// A movement of a skeleton over time, as its file tells it. It holds no state: whoever plays it keeps the
/// time.
struct AnimationClip {
    struct Turn {
        float time;
        Quaternion rotation;  ///< local, from how the bone rests
    };
    struct Move {
        float time;
        Vector3 offset;  ///< local, from where the bone rests
    };
    /// What one bone does. Keys are in the order of their times; before the first and after the last one they
    /// hold.
    struct Track {
        int bone;
        std::vector<Turn> turns;
        std::vector<Move> moves;
    };
    struct Event {
        float time;
        std::string name;
    };

    std::string name;
    float length = 0;  ///< seconds
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<Event> events;
};

}  // namespace platform
