#include "platform/app/DeviceClock.h"

#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>

namespace platform {
namespace {

double WallTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

}  // namespace

DeviceClock::DeviceClock(std::filesystem::path file, bool followsFrames, std::optional<double> start)
    : _file(std::move(file)), _followsFrames(followsFrames), _start(start.value_or(WallTime())) {
    if (const std::optional<std::string> last = ReadFile(_file)) {
        _offset = std::max(0.0, std::strtod(last->c_str(), nullptr) - _start);
    }
}

DeviceClock::~DeviceClock() { Store(); }

void DeviceClock::Store() const {
    if (_followsFrames || _offset > 0) ReplaceFile(_file, std::to_string(Now()));
}

double DeviceClock::Now() const { return (_followsFrames ? _start + _elapsed : WallTime()) + _offset; }

}  // namespace platform
