/*
 * Lets scripts read, check and log the player's progress, move the clock forward and kill the run.
 * For the first two, CurrentDocument serializes the live player and locations into a fresh JSON
 * document, which is written to a file or searched by path. Skip and kill raise signals on the
 * runner, and skip then waits until the game's own clock shows the jump. Failures are reported as
 * exceptions, or through the runner inside a coroutine.
 */
#include "game/scripting/SaveCommands.h"

#include "app/GameManager.h"
#include "app/save/LocationsManager.h"
#include "game/scripting/GrantCommands.h"
#include "globalmap/model/GlobalMapModel.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Log.h"
#include "platform/base/SafeFile.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/scene/World.h"
#include "rules/IResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <charconv>
#include <cstdlib>
#include <map>
#include <ranges>

namespace game {
namespace {

using Comparison = bool (*)(std::partial_ordering);

// Turns an operator into a standard function that judges the result of <=>. Numbers and texts can
// share it, because the ordering of texts converts to a partial ordering.
Comparison ComparisonOf(std::string_view op) {
    static const std::map<std::string_view, Comparison> comparisons = {
        {"=", std::is_eq}, {"!=", std::is_neq},  {"<", std::is_lt},
        {">", std::is_gt}, {"<=", std::is_lteq}, {">=", std::is_gteq}};
    const auto it = comparisons.find(op);
    if (it == comparisons.end())
        throw std::invalid_argument("\"" + std::string(op) + "\" is none of = != < > <= >=");
    return it->second;
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number: "12a" and an empty text give nothing, although from_chars
    // would accept the 12.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// Null when there is no such key or index.
JsonValue Child(const JsonValue& parent, std::string_view key) {
    if (parent.GetKind() == JsonValue::Kind::Node) {
        const JsonValue* child = parent.AsNode()->Find(key);
        return child ? *child : JsonValue();
    }
    // Parsing as an unsigned number rejects "-1". The kind is tested before AsList is called, so a
    // scalar parent gives null here too.
    const auto index = ParseNumber<size_t>(key);
    const bool isElement =
        parent.GetKind() == JsonValue::Kind::List && index && *index < parent.AsList()->Size();
    return isElement ? (*parent.AsList())[*index] : JsonValue();
}

/// What a save would hold now. Unlike a save, it leaves the save requests as they are.
NodePtr CurrentDocument() {
    // These two keys are the possible first steps of a path given to `saved`.
    const NodePtr document = JsonNode::Make();
    document->Set("player", Player::Current().Serialize());
    document->Set("locations", GameManager::Instance().LocationsManager->GlobalMap().Serialize());
    return document;
}

void LogProgress(const std::string& label) {
    Player& player = Player::Current();
    // Timestamps are in seconds: 90 seconds after the first launch are logged as minute 1.5.
    const double minutes = (GameManager::Instance().TsNow().Now() - player.FirstLaunchTs()) / 60;
    Log(FillText("progress: minute {0}, level {1}, {2} experience, {3} silver: {4}", FormatFixed(minutes, 1),
                 std::to_string(LevelOf(player)), FormatFixed(player.Resources()["experience"].Amount(), 0),
                 FormatFixed(player.Resources()["donut"].Amount(), 0), label));
}

/// The game takes the new time from its next ping.
Routine Skip(ScriptRunner& runner, double seconds) {
    constexpr double PingTimeout = 10;
    const ITsNow& clock = GameManager::Instance().TsNow();
    // Read before the jump is requested, or the jump might already be part of the starting time.
    const double start = clock.Now();
    runner.Slept.Raise(seconds);
    // The deadline runs on the runner's time, apart from the clock that is meant to jump. After a
    // skip of 3600 the loop ends once the game's clock has gained 3600, or fails after 10 seconds.
    const double deadline = runner.Time().now + PingTimeout;
    const double target = start + seconds;
    while (clock.Now() < target) {
        if (runner.Time().now > deadline) co_return runner.Fail("the server's clock did not jump");
        co_await NextFrame{};
    }
    co_await NextFrame{};  // the models catch up
}

}  // namespace

void CheckSavedValue(const JsonValue& document, std::string_view path, std::string_view op,
                     std::string_view value) {
    // Replaced by one child at a time. A step that finds nothing leaves null, and the children of
    // null are null, so a wrong path needs no early exit.
    JsonValue found = document;
    for (const auto key : path | std::views::split('/'))
        found = Child(found, std::string_view(key.begin(), key.end()));

    const bool isText = found.GetKind() == JsonValue::Kind::Text;
    const bool isNumber =
        found.GetKind() == JsonValue::Kind::Integer || found.GetKind() == JsonValue::Kind::Double;
    // Texts are compared without their JSON quotes. Other values use their JSON form, so a script
    // can write true or null.
    const std::string text = isText ? std::string(found.AsText()) : WriteJson(found);
    const auto number = ParseNumber<double>(value);
    bool holds = false;
    // Compared as numbers when both sides are numbers, so 10 > 9 holds and 5 = 5.0 holds. As
    // texts, neither would.
    if (isNumber && number) {
        // The found number is read back from its JSON text, so that both sides go through the same
        // conversion from decimal digits.
        holds = ComparisonOf(op)(ParseNumber<double>(text).value_or(found.AsDouble()) <=> *number);
    } else if ((op == "=" || op == "!=") &&
               (!found.IsNull() || value == "null")) {  // a mistyped path never holds
        // Texts can be equal or different but have no order here: with < or > the result stays
        // false.
        holds = ComparisonOf(op)(text <=> value);
    }
    // Cut to 200 characters, because a path may end at a whole subtree.
    if (!holds) throw std::runtime_error(std::string(path) + " is " + text.substr(0, 200));
}

void RegisterSaveCommands(ScriptCommands& commands) {
    commands.Add("state", [](ScriptArguments& arguments) -> ScriptAction {
        return [file = arguments.Word("a file")](ScriptRunner&) {
            if (!ReplaceFile(file, WriteJson(CurrentDocument(), JsonStyle::Readable)))
                throw std::runtime_error("cannot write " + file);
        };
    });
    // Besides being a command, the name is listed among the checks.
    commands.checks.insert("saved");
    commands.Add("saved", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string path = arguments.Word("a path");
        const std::string op = arguments.Word("a comparison");
        const std::string value = arguments.Word("a value");
        // Called for its exception alone: an unknown operator fails while the arguments are
        // parsed, not when the check runs.
        ComparisonOf(op);
        return [=](ScriptRunner&) { CheckSavedValue(CurrentDocument(), path, op, value); };
    });
    commands.Add("progress", [](ScriptArguments& arguments) -> ScriptAction {
        return [label = arguments.Rest()](ScriptRunner&) { LogProgress(label); };
    });
    commands.Add("skip", [](ScriptArguments& arguments) -> ScriptAction {
        return [seconds = arguments.Seconds()](ScriptRunner& runner) {
            // This runs in the plain lambda, before the coroutine is created.
            GameManager::Instance().TsNow();  // throws before the first server time
            return Skip(runner, seconds);
        };
    });
    commands.Add("kill", [](ScriptArguments&) -> ScriptAction {
        return [](ScriptRunner& runner) { runner.Killed.Raise(); };
    });
}

}  // namespace game
