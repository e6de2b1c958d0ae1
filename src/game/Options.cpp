/*
 * Turns the command line into Options and rejects bad input with std::invalid_argument.
 * ReadOptions first looks for a script, since the script brings options of its own and other
 * options depend on it. Apply then runs over the script's options and again over the command line,
 * so later values overwrite earlier ones. The checks that concern several options come last, when
 * both sources are in.
 */
#include "game/Options.h"

#include "game/scripting/RegisterScriptCommands.h"
#include "platform/resources/Resources.h"
#include "platform/services/Http.h"
#include "platform/services/Localisation.h"

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <map>
#include <stdexcept>

namespace game {

const char* const OptionsHelp =
    "./play [options]\n"
    "  --size WxH           window size, 1280x720 by default\n"
    "  --data FOLDER        where saves and preferences are kept, ~/.local/share/rookmoor by default\n"
    "  --server URL         URL of the configuration, instead of the local server\n"
    "  --log FILE           also writes the log to this file\n"
    "  --language NAME      starts in English, German or Russian\n"
    "  --seed N             seeds every random stream\n"
    "For tests; see docs/scripts.md:\n"
    "  --script FILE        plays the game from a script, headless\n"
    "  --draw               draws every frame of a script, not only its screenshots\n"
    "  --strict             a logged warning fails a script, as an error does\n"
    "  --shots FOLDER       writes the screenshots of a script there\n"
    "  --save FILE          starts from this save or scenario\n"
    "  --start-data FOLDER  copies these saves and preferences into the data folder of a script first\n"
    "  --timetable FILE     schedules faults of the local server\n";

namespace {

namespace fs = std::filesystem;

// Parses in two steps: in "1280x720" the first number must stop at the "x" and the second at the
// end of the text, so "1280" and "1280x720p" are both rejected. Each side must lie between 64 and
// 8192 inclusive. The numbers go straight into `options`, even when the size is then refused.
void ReadSize(const std::string& text, Options& options) {
    const char* end = text.data() + text.size();
    const auto width = std::from_chars(text.data(), end, options.width);
    if (width.ptr != end && *width.ptr == 'x') {
        const auto height = std::from_chars(width.ptr + 1, end, options.height);
        const auto fits = [](int pixels) { return pixels >= 64 && pixels <= 8192; };
        const bool isComplete = height.ec == std::errc() && height.ptr == end;
        if (isComplete && fits(options.width) && fits(options.height)) return;
    }
    throw std::invalid_argument("\"" + text + "\" is not a size like 1280x720");
}

uint64_t ReadSeed(const std::string& text) {
    uint64_t seed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seed);
    // A std::string ends in a null character, so `end` can be read even after the last digit.
    // Anything left over fails, as in "12a", and so do a minus sign and a number too large for 64
    // bits.
    if (error != std::errc() || *end) throw std::invalid_argument("\"" + text + "\" is not a seed");
    return seed;
}

std::string ReadLanguage(const std::string& name) {
    // The name must match exactly, including upper and lower case.
    if (std::ranges::count(Localisation::Languages(), name)) return name;
    throw std::invalid_argument("there are no texts in \"" + name + "\"");
}

// A variable that is set but empty counts as unset. With neither variable, the folder is relative
// to the working directory.
fs::path DefaultData() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return fs::path(folder) / "rookmoor";
    if (const char* home = std::getenv("HOME"); home && *home)
        return fs::path(home) / ".local/share/rookmoor";
    return ".data";
}

Script ReadScript(const std::string& file) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) throw std::invalid_argument("cannot read the script " + file + ": " + std::strerror(errno));
    ScriptCommands commands;
    // The commands must be registered before parsing, which rejects a command it does not know.
    RegisterScriptCommands(commands);
    return ParseScript(*text, commands, fs::path(file).parent_path());
}

/// Relative paths are resolved against `base`.
void Apply(const std::vector<std::string>& arguments, const fs::path& base, Options& options) {
    // The handlers hold references to `options` and `base`, so the map must not outlive this call.
    // An absolute path replaces `base` when joined to it, and an empty `base` leaves a path as it
    // is. The entry for --script does nothing but must exist, or the option would be unknown.
    const std::map<std::string, std::function<void(const std::string&)>> withValue = {
        {"--script", [](const std::string&) {}},  // read beforehand
        {"--size", [&](const std::string& size) { ReadSize(size, options); }},
        {"--seed", [&](const std::string& seed) { options.seed = ReadSeed(seed); }},
        {"--language", [&](const std::string& name) { options.language = ReadLanguage(name); }},
        {"--shots",
         [&](const std::string& folder) {
             // ReadOptions has set the script before this runs, so --shots may stand before
             // --script on the command line.
             if (!options.script) throw std::invalid_argument("--shots needs --script");
             options.script->shotFolder = base / folder;
         }},
        {"--data", [&](const std::string& folder) { options.data = base / folder; }},
        {"--start-data", [&](const std::string& folder) { options.startData = base / folder; }},
        {"--save", [&](const std::string& file) { options.save = base / file; }},
        {"--server",
         [&](const std::string& url) {
             if (!IsHttpUrl(url)) throw std::invalid_argument("\"" + url + "\" is not an HTTP URL");
             options.server = url;
         }},
        {"--timetable", [&](const std::string& file) { options.timetable = base / file; }},
        {"--log", [&](const std::string& file) { options.log = base / file; }},
    };
    for (size_t i = 0; i < arguments.size(); ++i) {
        if (arguments[i] == "--help") {
            // Parsing goes on, so a bad option after --help still throws.
            options.wantsHelp = true;
        } else if (arguments[i] == "--draw") {
            options.drawsEveryFrame = true;
        } else if (arguments[i] == "--strict") {
            options.isStrict = true;
        } else {
            const auto option = withValue.find(arguments[i]);
            if (option == withValue.end()) throw std::invalid_argument("unknown option " + arguments[i]);
            // Steps on to the value, which is taken as it is, even if it looks like an option.
            if (++i == arguments.size()) throw std::invalid_argument(option->first + " needs a value");
            option->second(arguments[i]);
        }
    }
}

}  // namespace

Options ReadOptions(const std::vector<std::string>& arguments) {
    Options options;
    // If --script comes last without a value, this block is skipped and Apply reports the missing
    // value.
    if (auto file = std::ranges::find(arguments, "--script");
        file != arguments.end() && ++file != arguments.end()) {
        options.script = ReadScript(*file);
        // Paths in the script's options are relative to the script's folder. Those on the command
        // line, applied next with an empty base, are relative to the working directory.
        Apply(options.script->options, fs::path(*file).parent_path(), options);
    }
    Apply(arguments, {}, options);
    if (options.script) {
        // Must follow both passes, since either can set the language. The early return leaves
        // `data` empty if no folder was given, which stands for a temporary one.
        options.script->isTranslated = options.language != "English";
        return options;
    }
    // It would overwrite the player's own save.
    if (!options.startData.empty()) throw std::invalid_argument("--start-data needs --script");
    if (!options.save.empty() && options.data.empty())
        throw std::invalid_argument("--save needs --script or --data");
    // Filled in only after the check above, which takes an empty path to mean that --data was not
    // given.
    if (options.data.empty()) options.data = DefaultData();
    return options;
}

}  // namespace game
