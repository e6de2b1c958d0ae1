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
class IStartScenario;
class References;

/// The game's dependencies on its host program: `world.Single<GameServices>()`. The program fills it before
/// it creates the root scene; tests fill it with fakes.
struct GameServices {
    explicit GameServices(World&) {}

    Input* input = nullptr;
    Http* http = nullptr;
    Preferences* preferences = nullptr;
    Device* device = nullptr;
    std::function<double()> deviceClock;       ///< seconds since 1970
    std::function<void()> storeClock = [] {};  ///< with each save: the next run starts no earlier
    std::filesystem::path dataFolder;          ///< holds the saves

    /// URLs of the remote configuration; each attempt picks one at random.
    std::vector<std::string> startUrls;
    std::string startLanguage = "English";          ///< the choice in the settings lasts for one run
    const IStartScenario* startScenario = nullptr;  ///< null outside tests
    /// Register the type keys and the design-data sections.
    void (*registerTypes)(FactoryBuilder&) = nullptr;
    void (*registerSections)(References&) = nullptr;
};

}  // namespace game
