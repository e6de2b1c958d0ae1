/*
 * Writes log lines to stderr and passes them to the sinks, all under one lock. Warnings and errors
 * first go through a filter that compares them with those of the previous frame. `EndLogFrame`
 * moves the filter on, so without that call nothing is dropped.
 */
#include "platform/base/Log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace platform {
namespace {

struct Sinks {
    std::recursive_mutex lock;  // workers log too, and a sink may log
    std::vector<std::pair<int, LogSink>> list;
    int next = 1;
    bool isPrinted = true;
    std::vector<std::string> thisFrame, lastFrame;  // their warnings and errors
};

Sinks& AllSinks() {
    static Sinks sinks;
    return sinks;
}

// Remembers the text even if it is then dropped, so an error raised in frames 1, 2 and 3 is
// written in frame 1 only. Two equal errors within frame 1 are both written.
bool RepeatsLastFrame(Sinks& sinks, std::string_view text) {
    constexpr size_t MaxRemembered = 64;  // a program without frames never clears the list
    if (sinks.thisFrame.size() < MaxRemembered && !std::ranges::count(sinks.thisFrame, text))
        sinks.thisFrame.emplace_back(text);
    return std::ranges::count(sinks.lastFrame, text) > 0;
}

void Write(LogLevel level, std::string_view text) {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    if (level != LogLevel::Info && RepeatsLastFrame(sinks, text)) return;
    if (sinks.isPrinted) {
        // A string_view need not end in a zero, hence the explicit length.
        std::fprintf(stderr, "%s%.*s\n", LogPrefix(level), static_cast<int>(text.size()), text.data());
    }
    // Iterates over a copy, since a sink may add or remove sinks while it runs.
    const auto present = sinks.list;
    for (const auto& [id, sink] : present) sink(level, text);
}

}  // namespace

const char* LogPrefix(LogLevel level) {
    static constexpr const char* prefixes[] = {"", "warning: ", "error: "};
    // Indexed by the enum's value, so the order must match `LogLevel`.
    return prefixes[static_cast<int>(level)];
}

void Log(std::string_view text) { Write(LogLevel::Info, text); }
void LogWarning(std::string_view text) { Write(LogLevel::Warning, text); }
void LogError(std::string_view text) { Write(LogLevel::Error, text); }

void EndLogFrame() {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    sinks.lastFrame = std::exchange(sinks.thisFrame, {});
}

void ForgetLoggedFailures() {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    sinks.lastFrame.clear();
    sinks.thisFrame.clear();
}

void SetLogEnabled(bool enabled) {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    sinks.isPrinted = enabled;
}

int AddLogSink(LogSink sink) {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    sinks.list.emplace_back(sinks.next, std::move(sink));
    return sinks.next++;
}

void RemoveLogSink(int sink) {
    Sinks& sinks = AllSinks();
    std::lock_guard guard(sinks.lock);
    // An unknown id removes nothing.
    std::erase_if(sinks.list, [&](const auto& entry) { return entry.first == sink; });
}

}  // namespace platform
