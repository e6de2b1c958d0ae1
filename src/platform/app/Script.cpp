#include "platform/app/Script.h"

#include <charconv>
#include <map>
#include <optional>
#include <stdexcept>

namespace platform {
namespace {

using Kind = ScriptCommand::Kind;

constexpr double LongestWait = 30;  // of until and gone, where the script gives no other

/// Takes words off the front of a line. A word in quotes may hold spaces.
class Words {
 public:
    explicit Words(std::string_view line) : _rest(line) { SkipSpaces(); }

    std::string_view Rest() const { return _rest; }
    bool IsEmpty() const { return _rest.empty(); }

    std::string Word(const char* what) {
        if (_rest.empty()) throw std::invalid_argument(std::string(what) + " is missing");
        const bool quoted = _rest[0] == '"';
        if (quoted) _rest.remove_prefix(1);
        const size_t end = _rest.find(quoted ? '"' : ' ');
        if (quoted && end == _rest.npos) throw std::invalid_argument("a quote is not closed");
        const std::string word(_rest.substr(0, end));
        _rest.remove_prefix(end == _rest.npos ? _rest.size() : end + (quoted ? 1 : 0));
        SkipSpaces();
        return word;
    }

    std::optional<double> Number() {
        double number = 0;
        const char* end = _rest.data() + _rest.size();
        const auto [at, error] = std::from_chars(_rest.data(), end, number);
        if (error != std::errc() || (at != end && *at != ' ')) return std::nullopt;
        _rest.remove_prefix(static_cast<size_t>(at - _rest.data()));
        SkipSpaces();
        return number;
    }

    double Need(const char* what) {
        const std::optional<double> number = Number();
        if (!number) throw std::invalid_argument(std::string(what) + " is missing");
        return *number;
    }

    double Seconds() {
        const double seconds = Need("the number of seconds");
        if (seconds < 0) throw std::invalid_argument("a time is below 0");
        return seconds;
    }

    Vector2 Point() {
        const double x = Need("x");
        return {x, Need("y")};
    }

 private:
    void SkipSpaces() {
        while (!_rest.empty() && (_rest[0] == ' ' || _rest[0] == '\t')) _rest.remove_prefix(1);
    }

    std::string_view _rest;
};

void ReadCommand(ScriptCommand& command, Words& words) {
    static const std::map<std::string, Kind> kinds = {
        {"wait", Kind::Wait}, {"until", Kind::Until},   {"gone", Kind::Gone},     {"tap", Kind::TapObject},
        {"hold", Kind::Hold}, {"drag", Kind::Drag},     {"swipe", Kind::Swipe},   {"back", Kind::Back},
        {"type", Kind::Type}, {"expect", Kind::Expect}, {"refuse", Kind::Refuse}, {"shot", Kind::Shot},
        {"tree", Kind::Tree}, {"pause", Kind::Pause},   {"resume", Kind::Resume}, {"log", Kind::Log},
        {"quit", Kind::Quit}};
    const std::string verb = words.Word("the command");
    const auto kind = kinds.find(verb);
    if (kind == kinds.end()) throw std::invalid_argument("there is no command \"" + verb + "\"");
    command.kind = kind->second;

    const auto rest = [&] {
        command.text = words.Rest();
        words = Words("");
    };
    switch (command.kind) {
        case Kind::Wait:
            command.seconds = words.Seconds();
            break;
        case Kind::Until:
        case Kind::Gone:
            command.name = words.Word("the object");
            command.seconds = words.IsEmpty() ? LongestWait : words.Seconds();
            break;
        case Kind::TapObject:
            if (const std::optional<double> x = words.Number()) {
                command.kind = Kind::TapPoint;
                command.from = {*x, words.Need("y")};
            } else {
                command.name = words.Word("the object");
            }
            break;
        case Kind::Hold:
            command.name = words.Word("the object");
            command.seconds = words.Seconds();
            break;
        case Kind::Drag:
            command.from = words.Point();
            command.to = words.Point();
            command.seconds = words.Seconds();
            break;
        case Kind::Swipe:
            command.name = words.Word("the object");
            command.to = words.Point();
            command.seconds = words.Seconds();
            break;
        case Kind::Expect:
            command.name = words.Word("the object");
            command.hasText = !words.IsEmpty();
            rest();
            break;
        case Kind::Type:
        case Kind::Log:
            rest();
            break;
        case Kind::Refuse:
            command.name = words.Word("the object");
            break;
        case Kind::Shot:
        case Kind::Tree:
            command.name = words.Word("the file");
            break;
        case Kind::Back:
        case Kind::Pause:
        case Kind::Resume:
        case Kind::Quit:
        case Kind::TapPoint:
            break;
    }
    if (!words.IsEmpty()) throw std::invalid_argument("\"" + std::string(words.Rest()) + "\" is too much");
}

}  // namespace

std::vector<ScriptCommand> ParseScript(std::string_view text) {
    std::vector<ScriptCommand> commands;
    for (int number = 1; !text.empty(); ++number) {
        std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(text.size(), line.size() + 1));
        while (!line.empty() && (line.back() == '\r' || line.back() == ' ')) line.remove_suffix(1);
        Words words(line);
        if (words.IsEmpty() || words.Rest()[0] == '#') continue;
        ScriptCommand& command = commands.emplace_back();
        command.line = number;
        command.source = words.Rest();
        try {
            ReadCommand(command, words);
        } catch (const std::invalid_argument& error) {
            throw std::invalid_argument("line " + std::to_string(number) + ", \"" + command.source +
                                        "\": " + error.what());
        }
    }
    return commands;
}

}  // namespace platform
