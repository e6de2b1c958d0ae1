/*
 * Turns the text of a script into a list of actions, so that unknown words and wrong arguments
 * surface before the first line runs. ParseText cuts the text into lines, ParseLine handles what
 * takes effect while parsing (options, includes, definitions), and ParseAction turns the rest into
 * callables, going through itself again for steps nested in conditions, loops and calls. The
 * callables hold copies of their checks and steps, because the parser is gone by the time a
 * ScriptRunner calls them. Nested steps then run through ScriptRunner::RunStep, which names them
 * in a failure.
 */
#include "platform/app/Script.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Math.h"
#include "platform/resources/Resources.h"
#include "platform/scene/World.h"

#include <stdexcept>
#include <utility>

namespace platform {
namespace {

constexpr double AwaitInterval = 0.2;  // seconds; a check may serialise the whole save
constexpr int MaxDepth = 16;           // of includes and of calls; only a cycle gets there

using Check = std::function<void(ScriptRunner&)>;

// A nested action with the text it was parsed from, which RunStep adds to a failure.
struct Step {
    ScriptAction action;
    std::string source;
};

/// Why the check does not hold; nothing when it does.
std::optional<std::string> Objection(const Check& check, ScriptRunner& runner) {
    try {
        // Only a runtime_error counts as an objection; other exceptions pass on to the caller.
        check(runner);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return std::nullopt;
}

// Takes `steps` by value because the coroutine goes on after the call that started it has
// returned, so it must keep its own list.
Routine RunSteps(ScriptRunner& runner, std::vector<Step> steps) {
    for (const Step& step : steps) co_await runner.RunStep(step.action, step.source);
}

Routine Repeat(ScriptRunner& runner, Step step, int times, Check check) {
    while (const std::optional<std::string> objection = Objection(check, runner)) {
        // With `times` 2 the step runs at most twice and the check up to three times: before each
        // run and once after the last.
        if (times-- <= 0) co_return runner.Fail(*objection);
        co_await runner.RunStep(step.action, step.source);
    }
}

Routine Await(ScriptRunner& runner, double timeout, Check check) {
    const double end = runner.Time().unscaledNow + timeout;
    // The check comes before the look at the clock, so one that begins to hold during the last
    // wait still passes, even if the time is up.
    while (const std::optional<std::string> objection = Objection(check, runner)) {
        if (runner.Time().unscaledNow > end) co_return runner.Fail(*objection);
        co_await runner.Wait(AwaitInterval);
    }
}

/// The text before and after the word at `at`.
std::pair<std::string, std::string> SplitAt(const std::string& text, size_t at, const std::string& word) {
    if (at == text.npos) throw std::invalid_argument("\"" + word + "\" is missing");
    // `at` is the blank before the word, so the 2 covers the blanks on both sides: in `expect Door
    // then tap Open` it is 11, and the second part starts at 11 + 4 + 2 = 17.
    return {text.substr(0, at), text.substr(at + word.size() + 2)};
}

/// Replaces $1 to $9.
std::string Substitute(std::string text, const std::vector<std::string>& words) {
    for (size_t at = text.find('$'); at != text.npos; at = text.find('$', at)) {
        // The subtraction wraps for characters below `1`, as in `$0` or a `$` at the end of the
        // text, so one comparison rejects these along with numbers beyond the last argument.
        const auto index = static_cast<size_t>(text[at + 1] - '1');
        if (index >= words.size()) throw std::invalid_argument(text.substr(at, 2) + " is missing");
        text.replace(at, 2, words[index]);
        // Goes on behind the inserted text, so a `$` within an argument is not substituted again.
        at += words[index].size();
    }
    return text;
}

/// Turns lines into actions. It knows the words that structure a script; all others are ScriptCommands.
/// A definition is kept as text, and parsed at each call with the call's arguments filled in.
class ScriptParser {
 public:
    ScriptParser(const ScriptCommands& commands, const std::filesystem::path& folder, Script& script)
        : _commands(commands), _folder(folder), _script(script) {}

    void ParseText(std::string_view text, int depth) {
        std::vector<std::string>* definition = nullptr;
        std::string definitionPlace;
        for (int number = 1; !text.empty(); ++number) {
            std::string_view line = text.substr(0, text.find('\n'));
            text.remove_prefix(std::min(text.size(), line.size() + 1));
            while (!line.empty() && (line.back() == '\r' || line.back() == ' ')) line.remove_suffix(1);
            const std::string source = ScriptArguments(line).Rest();
            // Skipped lines still raise `number`, so messages match the position in the file.
            if (source.empty() || source[0] == '#') continue;
            const std::string place = "line " + std::to_string(number) + ", \"" + source + "\": ";
            try {
                if (!definition) {
                    definition = ParseLine(number, source, depth);
                    definitionPlace = place;
                } else if (source == "end") {
                    definition = nullptr;
                } else {
                    definition->push_back(source);
                }
            } catch (const std::invalid_argument& error) {
                throw std::invalid_argument(place + error.what());
            }
        }
        if (definition) throw std::invalid_argument(definitionPlace + "\"end\" is missing");
    }

 private:
    /// Returns the definition that the line opens, if any.
    std::vector<std::string>* ParseLine(int number, const std::string& source, int depth) {
        ScriptArguments arguments(source);
        const std::string name = arguments.Word("the command");
        if (name == "options") {
            while (!arguments.IsEmpty()) _script.options.push_back(arguments.Word("an option"));
        } else if (name == "include") {
            const std::filesystem::path file = _folder / arguments.Word("the file");
            const std::optional<std::string> text = ReadFile(file);
            if (!text) throw std::invalid_argument("cannot read the file");
            // Includes inside the file are resolved against that file's own folder; the outer one
            // returns for the lines that follow.
            const std::filesystem::path outer = std::exchange(_folder, file.parent_path());
            ParseText(*text, Deeper(depth));
            _folder = outer;
        } else if (name == "define") {
            const std::string defined = arguments.Word("the name");
            if (_commands.Find(defined) || _definitions.contains(defined))
                throw std::invalid_argument("the name is taken");
            // The pointer into the std::map stays valid when entries are added, so ParseText can
            // append to the body until `end`.
            return &_definitions[defined];
        } else {
            _script.lines.push_back({number, source, ParseAction(source, depth)});
        }
        return nullptr;
    }

    ScriptAction ParseAction(const std::string& source, int depth) const {
        ScriptArguments arguments(source);
        const std::string name = arguments.Word("the command");
        if (name == "await") {
            const double timeout = arguments.Seconds();
            return [timeout, check = ParseCheck(arguments.Rest())](ScriptRunner& runner) {
                return Await(runner, timeout, check);
            };
        }
        if (name == "if" || name == "unless") return ParseIf(arguments.Rest(), name == "if", depth);
        if (name == "repeat") return ParseRepeat(arguments, depth);
        // A definition must stand before the line that calls it, but its body may use one defined
        // later, as bodies are parsed only at the call.
        if (_definitions.contains(name)) return ParseCall(_definitions.at(name), arguments, depth);

        const ScriptCommands::Parser* parse = _commands.Find(name);
        if (!parse) throw std::invalid_argument("unknown command \"" + name + "\"");
        ScriptAction action = (*parse)(arguments);
        if (!arguments.IsEmpty()) throw std::invalid_argument("unexpected \"" + arguments.Rest() + "\"");
        return action;
    }

    Check ParseCheck(const std::string& source) const {
        const std::string name = ScriptArguments(source).Word("the check");
        if (!_commands.checks.contains(name)) throw std::invalid_argument("\"" + name + "\" is not a check");
        return ParseAction(source, 0).immediate;
    }

    ScriptAction ParseIf(const std::string& text, bool runsIfItHolds, int depth) const {
        // The first `then` splits the text, so the second part may be another `if`.
        const auto parts = SplitAt(text, text.find(" then "), "then");
        const Check check = ParseCheck(parts.first);
        const Step step{ParseAction(parts.second, depth), parts.second};
        return [=](ScriptRunner& runner) {
            const bool holds = !Objection(check, runner);
            return RunSteps(runner, holds == runsIfItHolds ? std::vector{step} : std::vector<Step>());
        };
    }

    ScriptAction ParseRepeat(ScriptArguments& arguments, int depth) const {
        const int times = TruncateToInt(arguments.Number("the number of times"));
        const std::string text = arguments.Rest();
        // The last `until` splits the text, so the step may be a `repeat` with an `until` of its
        // own.
        const auto parts = SplitAt(text, text.rfind(" until "), "until");
        const Step step{ParseAction(parts.first, depth), parts.first};
        const Check check = ParseCheck(parts.second);
        return [=](ScriptRunner& runner) { return Repeat(runner, step, times, check); };
    }

    ScriptAction ParseCall(const std::vector<std::string>& body, ScriptArguments& arguments,
                           int depth) const {
        std::vector<std::string> words;
        while (!arguments.IsEmpty()) words.push_back(arguments.Word("an argument"));
        std::vector<Step> steps;
        for (const std::string& line : body) {
            const std::string source = Substitute(line, words);
            steps.push_back({ParseAction(source, Deeper(depth)), source});
        }
        return [steps](ScriptRunner& runner) { return RunSteps(runner, steps); };
    }

    static int Deeper(int depth) {
        // Stops a definition that calls itself or a file that includes itself, which parsing would
        // otherwise expand without end.
        if (depth == MaxDepth) throw std::invalid_argument("it refers to itself");
        return depth + 1;
    }

    const ScriptCommands& _commands;
    std::filesystem::path _folder;
    Script& _script;
    std::map<std::string, std::vector<std::string>> _definitions;
};

}  // namespace

Script ParseScript(std::string_view text, const ScriptCommands& commands,
                   const std::filesystem::path& folder) {
    Script script;
    script.monkeyBlocklist = commands.monkeyBlocklist;
    ScriptParser(commands, folder, script).ParseText(text, 0);
    return script;
}

}  // namespace platform
