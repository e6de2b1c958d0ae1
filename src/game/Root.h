#pragma once

#include <string>

namespace platform {
class Application;
}

namespace game {

/// Instantiates the root scene and hands it the application's services.
void MakeRoot(platform::Application& application, const std::string& configurationAddress);

}  // namespace game
