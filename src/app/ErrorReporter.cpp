#include "app/ErrorReporter.h"

#include "platform/base/Log.h"
#include "platform/services/Device.h"

#include <utility>

namespace game {
namespace {

constexpr size_t MaxReports = 100;  // per run; an error whose text keeps changing must not flood the service

}  // namespace

ErrorReporter::ErrorReporter(ErrorReports& reports) : _reports(reports) {
    _sink = AddLogSink([this](LogLevel level, std::string_view text) {
        if (level != LogLevel::Error) return;
        const std::lock_guard lock(_mutex);
        if (_seen.size() < MaxReports && _seen.emplace(text).second) _queue.emplace_back(text);
    });
}

ErrorReporter::~ErrorReporter() { RemoveLogSink(_sink); }

void ErrorReporter::Flush() {
    std::unique_lock lock(_mutex);
    const std::vector<std::string> messages = std::exchange(_queue, {});
    lock.unlock();  // the service may log
    for (const std::string& message : messages) _reports.Report("error", message);
}

}  // namespace game
