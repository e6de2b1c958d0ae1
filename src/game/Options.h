#pragma once

#include "design/Namespace.h"
#include "platform/app/Script.h"

#include <filesystem>
#include <string>
#include <vector>

namespace game {

/// What the player wrote behind ./play.
struct Options {
    std::vector<ScriptCommand> script;
    bool isScripted = false;
    int width = 1280;
    int height = 720;
    std::filesystem::path data;       ///< saves and preferences
    std::string server;               ///< address of the configuration; empty: the local server is started
    std::filesystem::path timetable;  ///< what goes wrong with the local server, for tests
    std::filesystem::path log;        ///< empty: the terminal only
    bool wantsHelp = false;
};

extern const char* const OptionsHelp;

/// Raises an error that says what is wrong before anything has started.
Options ReadOptions(const std::vector<std::string>& arguments);

}  // namespace game
