/*
 * Reads the timed entries from JSON once, then finds the entry for a request by a linear search in
 * the order of the file, so an earlier entry hides a later one that overlaps it.
 */
#include "Timetable.h"

#include "design/RawNodeExtension.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <array>
#include <stdexcept>

using namespace game;

namespace {

// In the order of Timetable::Answer, because the constructor casts the index to the enum:
// "silence" at index 3 becomes Answer::Silence.
constexpr std::array<std::string_view, 9> answers = {
    "usual", "refuse", "garbage", "silence", "slow", "maintenance", "other_version", "stopped_clock", "lost"};

}  // namespace

Timetable::Timetable(const std::filesystem::path& file) {
    const auto text = ReadFile(file);
    if (!text) throw std::runtime_error("the timetable " + file.string() + " cannot be read");
    for (const JsonValue& value : ParseJson(*text).AsList()) {
        const NodePtr node = value.AsNode();
        Entry entry;
        entry.from = RawNodeExtension::GetDouble(node, "from", entry.from);
        entry.to = RawNodeExtension::GetDouble(node, "to", entry.to);
        entry.path = RawNodeExtension::GetString(node, "path", "");
        entry.rate = RawNodeExtension::GetDouble(node, "rate", entry.rate);
        const std::string answer = RawNodeExtension::GetString(node, "answer", "");
        const auto known = std::ranges::find(answers, answer);
        if (known == answers.end()) throw std::runtime_error("unknown timetable answer \"" + answer + "\"");
        entry.answer = static_cast<Answer>(known - answers.begin());
        _entries.push_back(std::move(entry));
    }
}

Timetable::Entry Timetable::At(double time, std::string_view path) const {
    for (const Entry& entry : _entries) {
        // The end is exclusive: an entry from 20 to 80 applies at 20 but no longer at 80, where
        // the next can begin.
        if (time >= entry.from && time < entry.to &&
            (path.starts_with(entry.path) || path.ends_with(entry.path)))
            return entry;
    }
    // A default entry means Answer::Usual.
    return {};
}
