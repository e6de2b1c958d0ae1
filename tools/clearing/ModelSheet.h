#pragma once

#include <string>

namespace platform {
class World;
}

namespace clearing {

/// Shows one model from all sides, and as small as a player sees it from afar.
void ShowModel(platform::World& world, const std::string& path);

}  // namespace clearing
