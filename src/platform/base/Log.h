#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

enum class LogLevel { Info, Warning, Error };

/// Writes one line to the log. An error is a fault of ours: it fails a test and a scripted run. Whatever may
/// happen to a player with sound code (no network, a missing file of his) is a warning.
void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

/// A warning or error that repeats one of the previous frame is dropped, so what fails in every frame is
/// logged once. The world calls both: at the end of each frame, and when it is created or destroyed.
void EndLogFrame();
void ForgetLoggedFailures();

/// Off: nothing is printed any more; sinks still get everything.
void SetLogEnabled(bool enabled);

/// What stands before the text of a line: nothing, "warning: " or "error: ".
const char* LogPrefix(LogLevel level);

/// Everything written goes to each sink as well; the first line of a sink is the next one written.
/// Returns a number for RemoveLogSink.
using LogSink = std::function<void(LogLevel, std::string_view)>;
int AddLogSink(LogSink sink);
void RemoveLogSink(int sink);

}  // namespace platform
