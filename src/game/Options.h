#pragma once

#include "design/Namespace.h"
#include "platform/app/Script.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// The command line of ./play.
struct Options {
    std::optional<Script> script;
    bool drawsEveryFrame = false;  ///< in a scripted run
    bool isStrict = false;         ///< a logged warning fails a scripted run
    std::optional<uint64_t> seed;
    std::string language = "English";
    int width = 1280;
    int height = 720;
    std::filesystem::path data;       ///< saves and preferences; empty in a scripted run: a temporary folder
    std::filesystem::path startData;  ///< a folder whose files are copied into `data` before the start
    std::filesystem::path save;       ///< a StartScenario to start from, instead of the local save
    std::string server;               ///< URL of the configuration; empty: the local server is started
    std::filesystem::path timetable;  ///< scheduled faults of the local server, for tests
    std::filesystem::path log;        ///< empty: the terminal only
    bool wantsHelp = false;
};

extern const char* const OptionsHelp;

/// A script's own `options` lines apply first, then the command line. Throws std::invalid_argument.
Options ReadOptions(const std::vector<std::string>& arguments);

}  // namespace game
