#pragma once

#include "design/Namespace.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace platform {
class Http;
class Input;
class Preferences;
class World;
struct Device;
}  // namespace platform

namespace game {

class FactoryBuilder;
class References;

/// What the program around the game gives to it: `world.Single<GameServices>()`. The program fills it before
/// it makes the scene of the root, and a test does with stand-ins.
struct GameServices {
    explicit GameServices(World&) {}

    Input* input = nullptr;
    Http* http = nullptr;
    Preferences* preferences = nullptr;
    Device* device = nullptr;
    std::function<double()> deviceClock;  ///< seconds since 1970
    std::filesystem::path dataFolder;     ///< of saves

    /// Where the configuration of this game is found; one of them is picked at each attempt.
    std::vector<std::string> startUrls;
    /// The lists of everything that design data can name.
    void (*registerTypes)(FactoryBuilder&) = nullptr;
    void (*registerSections)(References&) = nullptr;
};

}  // namespace game
