#include "game/Options.h"

#include "platform/resources/Resources.h"
#include "platform/services/Http.h"

#include <charconv>
#include <cstdlib>
#include <functional>
#include <map>
#include <stdexcept>

namespace game {

const char* const OptionsHelp =
    "./play [options]\n"
    "  --script FILE    plays the game from a script, without a display; see docs/scripts.md\n"
    "  --size WxH       size of the picture, 1280x720 if not given\n"
    "  --data FOLDER    where saves and preferences are kept\n"
    "  --server URL     address of the configuration document, instead of the local server\n"
    "  --timetable FILE what goes wrong with the local server, and when; see docs/scripts.md\n"
    "  --log FILE       writes the log there as well\n";

namespace {

void ReadSize(const std::string& text, Options& options) {
    const char* end = text.data() + text.size();
    const auto width = std::from_chars(text.data(), end, options.width);
    if (width.ptr != end && *width.ptr == 'x') {
        const auto height = std::from_chars(width.ptr + 1, end, options.height);
        const auto fits = [](int pixels) { return pixels >= 64 && pixels <= 8192; };
        const bool isWhole = height.ec == std::errc() && height.ptr == end;
        if (isWhole && fits(options.width) && fits(options.height)) return;
    }
    throw std::invalid_argument("\"" + text + "\" is no size like 1280x720");
}

std::filesystem::path DefaultData() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "rookmoor";
    if (const char* home = std::getenv("HOME"); home && *home)
        return std::filesystem::path(home) / ".local/share/rookmoor";
    return ".data";
}

}  // namespace

Options ReadOptions(const std::vector<std::string>& arguments) {
    Options options;
    const std::map<std::string, std::function<void(const std::string&)>> known = {
        {"--script",
         [&](const std::string& file) {
             const std::optional<std::string> text = ReadFile(file);
             if (!text) throw std::invalid_argument("the script " + file + " cannot be read");
             options.script = ParseScript(*text);
             options.isScripted = true;
         }},
        {"--size", [&](const std::string& size) { ReadSize(size, options); }},
        {"--data", [&](const std::string& folder) { options.data = folder; }},
        {"--server",
         [&](const std::string& address) {
             if (!IsHttpUrl(address)) throw std::invalid_argument("\"" + address + "\" is no web address");
             options.server = address;
         }},
        {"--timetable", [&](const std::string& file) { options.timetable = file; }},
        {"--log", [&](const std::string& file) { options.log = file; }},
    };
    for (size_t i = 0; i < arguments.size(); ++i) {
        if (arguments[i] == "--help") {
            options.wantsHelp = true;
            return options;
        }
        const auto option = known.find(arguments[i]);
        if (option == known.end()) throw std::invalid_argument("there is no option " + arguments[i]);
        if (++i == arguments.size()) throw std::invalid_argument(option->first + " needs a value");
        option->second(arguments[i]);
    }
    if (options.data.empty()) options.data = DefaultData();
    return options;
}

}  // namespace game
