#pragma once

#include <string>

namespace platform {
class World;
}

namespace clearing {

/// Shows one model from all sides, and as small as a player sees it from afar.
void ShowModel(platform::World& world, const std::string& path);

/// Shows a clip of a figure as a strip: moments at even distances, from the side and at the slant of the
/// game. `clip` is written "people/moves:walk", `held` names what the right and the left hand hold, or
/// nothing.
struct Strip {
    std::string figure, clip, right, left;
};
void ShowClip(platform::World& world, const Strip& strip);

}  // namespace clearing
