#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

enum class LogLevel { Info, Warning, Error };

/// Writes one line to the log. An error is a bug of ours and fails tests and scripted runs; what can happen
/// with correct code (no network, a missing user file) is a warning.
void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

/// A warning or error that repeats one of the previous frame is dropped, so what fails in every frame is
/// logged once. The world calls both: at the end of each frame, and when it is created or destroyed.
void EndLogFrame();
void ForgetLoggedFailures();

/// Turns printing on or off; sinks still receive everything.
void SetLogEnabled(bool enabled);

/// "", "warning: " or "error: ".
const char* LogPrefix(LogLevel level);

/// A sink receives every line logged after it was added. AddLogSink returns an id for RemoveLogSink.
using LogSink = std::function<void(LogLevel, std::string_view)>;
int AddLogSink(LogSink sink);
void RemoveLogSink(int sink);

}  // namespace platform
