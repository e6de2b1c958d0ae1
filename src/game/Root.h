#pragma once

#include <string>

namespace platform {
class Application;
}

namespace game {

/// Makes the root of the game in the world of the application, and gives it what it needs from there.
void MakeRoot(platform::Application& application, const std::string& configurationAddress);

}  // namespace game
