/*
 * Reads a script line from left to right as words, numbers and points, and keeps the table that
 * maps a command's name to its parser. The readers consume text from the front of `_rest` and then
 * skip blanks, so `_rest` is either empty or begins at the next argument. A parser must therefore
 * ask for its arguments in the order they are written.
 */
#include "platform/app/Script.h"

#include "platform/app/BuiltInCommands.h"

#include <charconv>
#include <stdexcept>
#include <utility>

namespace platform {

void ScriptArguments::SkipSpaces() {
    while (!_rest.empty() && (_rest[0] == ' ' || _rest[0] == '\t')) _rest.remove_prefix(1);
}

// A quoted word ends at the closing quote, which is dropped: `"a b" 5` yields `a b` and leaves
// `5`.
std::string ScriptArguments::Word(const char* what) {
    if (_rest.empty()) throw std::invalid_argument(std::string(what) + " is missing");
    const bool quoted = _rest[0] == '"';
    if (quoted) _rest.remove_prefix(1);
    const size_t end = _rest.find(quoted ? '"' : ' ');
    if (quoted && end == _rest.npos) throw std::invalid_argument("unterminated quote");
    const std::string word(_rest.substr(0, end));
    _rest.remove_prefix(end == _rest.npos ? _rest.size() : end + (quoted ? 1 : 0));
    SkipSpaces();
    return word;
}

std::optional<double> ScriptArguments::TryNumber() {
    double number = 0;
    const char* end = _rest.data() + _rest.size();
    const auto [at, error] = std::from_chars(_rest.data(), end, number);
    // Text stuck to the number refuses it: for `12abc` parsing stops at `a`, so `_rest` stays
    // whole and Word can still read it.
    if (error != std::errc() || (at != end && *at != ' ')) return std::nullopt;
    _rest.remove_prefix(static_cast<size_t>(at - _rest.data()));
    SkipSpaces();
    return number;
}

double ScriptArguments::Number(const char* what) {
    const std::optional<double> number = TryNumber();
    if (!number) throw std::invalid_argument(std::string(what) + " is missing");
    return *number;
}

double ScriptArguments::Seconds() {
    const double seconds = Number("the number of seconds");
    if (seconds < 0) throw std::invalid_argument("the duration is negative");
    return seconds;
}

Vector2 ScriptArguments::Point() {
    const double x = Number("x");
    return {x, Number("y")};
}

std::string ScriptArguments::Rest() { return std::string(std::exchange(_rest, {})); }

ScriptCommands::ScriptCommands() { AddBuiltInCommands(*this); }

void ScriptCommands::Add(const std::string& name, Parser parser) {
    if (!_parsers.emplace(name, std::move(parser)).second)
        throw std::logic_error("the script command \"" + name + "\" is registered twice");
}

const ScriptCommands::Parser* ScriptCommands::Find(const std::string& name) const {
    const auto it = _parsers.find(name);
    return it == _parsers.end() ? nullptr : &it->second;
}

}  // namespace platform
