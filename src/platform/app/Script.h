#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Routine.h"

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

class ScriptRunner;

/// Tokenises the arguments of one script line. A missing or malformed one throws std::invalid_argument.
class ScriptArguments {
 public:
    explicit ScriptArguments(std::string_view line) : _rest(line) { SkipSpaces(); }

    bool IsEmpty() const { return _rest.empty(); }
    /// A word, or a "quoted text". `what` names it in the error message.
    std::string Word(const char* what);
    /// Consumes nothing when the next word is not a number.
    std::optional<double> TryNumber();
    double Number(const char* what);
    double Seconds();
    double Seconds(double fallback) { return IsEmpty() ? fallback : Seconds(); }
    Vector2 Point();
    /// The rest of the line.
    std::string Rest();

 private:
    void SkipSpaces();

    std::string_view _rest;
};

/// What a line does when it runs: a callable that takes a ScriptRunner and returns either nothing or a
/// Routine to wait for. It fails the script by throwing, or from a routine with ScriptRunner::Fail.
struct ScriptAction {
    template <class Callable>
        requires std::is_invocable_v<Callable, ScriptRunner&>
    ScriptAction(Callable callable) {
        if constexpr (std::is_void_v<std::invoke_result_t<Callable, ScriptRunner&>>) {
            immediate = std::move(callable);
        } else {
            routine = std::move(callable);
        }
    }

    std::function<void(ScriptRunner&)> immediate;
    std::function<Routine(ScriptRunner&)> routine;
};

/// One parsed line of a play script; docs/scripts.md lists the commands.
struct ScriptLine {
    int number;
    std::string source;  ///< as written, for messages
    ScriptAction action;
};

/// The commands that a script may use: the built-in ones, and those that a higher layer adds.
///
///     commands.Add("skip", [](ScriptArguments& arguments) -> ScriptAction {
///         const double seconds = arguments.Seconds();
///         return [=](ScriptRunner& runner) { … };
///     });
class ScriptCommands {
 public:
    using Parser = std::function<ScriptAction(ScriptArguments&)>;

    ScriptCommands();

    /// Throws when the name is taken.
    void Add(const std::string& name, Parser parser);
    const Parser* Find(const std::string& name) const;

    /// The commands that can be a condition: they change nothing, and throw unless it holds.
    std::set<std::string> checks;
    /// Paths of objects that `monkey` never touches, such as the button that quits.
    std::vector<std::string> monkeyBlocklist;

 private:
    std::map<std::string, Parser> _parsers;
};

struct Script {
    std::vector<ScriptLine> lines;
    std::vector<std::string> options;  ///< the words of its `options` lines
    std::vector<std::string> monkeyBlocklist;
    /// The game runs in another language than the script's, so `expect` does not compare texts with letters.
    bool isTranslated = false;
    std::filesystem::path shotFolder;  ///< if set, replaces the folder of every screenshot
};

/// Throws std::invalid_argument, naming the line, for an unknown command or wrong arguments. `include`
/// reads from `folder`.
Script ParseScript(std::string_view text, const ScriptCommands& commands = {},
                   const std::filesystem::path& folder = {});

}  // namespace platform
