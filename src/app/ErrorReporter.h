#pragma once

#include "design/Namespace.h"

#include <mutex>
#include <set>
#include <string>
#include <vector>

namespace platform {
class ErrorReports;
}

namespace game {

/// Forwards logged errors to the error-report service, each distinct message once. Worker threads log too, so
/// messages are queued until Flush. Owned by GameManager.
class ErrorReporter {
 public:
    explicit ErrorReporter(ErrorReports& reports);
    ~ErrorReporter();

    /// Main thread, once per frame.
    void Flush();

 private:
    ErrorReports& _reports;
    int _sink;
    std::mutex _mutex;
    std::set<std::string, std::less<>> _seen;
    std::vector<std::string> _queue;
};

}  // namespace game
