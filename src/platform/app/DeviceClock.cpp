#include "platform/app/DeviceClock.h"

#include "platform/resources/Resources.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <fstream>

namespace platform {
namespace {

/// 0 for a damaged file: the server counts in 64-bit seconds, and no game would start beyond them.
double ReadTime(const std::filesystem::path& file) {
    const double time = std::strtod(ReadFile(file).value_or("").c_str(), nullptr);
    return std::abs(time) < 0x1p63 ? time : 0;
}

}  // namespace

double DeviceClock::WallTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

DeviceClock::DeviceClock(std::filesystem::path file, bool followsFrames, std::function<double()> wallTime)
    : _file(std::move(file)),
      _followsFrames(followsFrames),
      _wallTime(std::move(wallTime)),
      _start(_wallTime()),
      _latest(ReadTime(_file)) {
    Advance(0);
}

/// Without fsync, which would stall a frame. What a power cut loses here is written again with the next save.
void DeviceClock::Store() const {
    const std::filesystem::path temporary = _file.string() + ".new";
    std::ofstream out(temporary);
    out << std::to_string(Now());
    out.close();
    std::error_code reportedByTheNextSave;
    if (out) std::filesystem::rename(temporary, _file, reportedByTheNextSave);
}

void DeviceClock::Advance(double elapsed) {
    _elapsed += elapsed;
    _offset += std::max(0.0, _latest - Now());
    _latest = std::max(_latest, Now());
}

double DeviceClock::Now() const { return Time() + _offset; }

}  // namespace platform
