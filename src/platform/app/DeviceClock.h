#pragma once

#include <filesystem>
#include <functional>

namespace platform {

/// The device's clock, in Unix time. It never goes back, also between two runs: what a save has scheduled
/// would lie far in the future of a clock that was set back.
///
/// In a scripted run it advances with the frames, so that a night passes in a second.
class DeviceClock {
 public:
    static double WallTime();

    /// The file holds the latest time of earlier runs.
    DeviceClock(std::filesystem::path file, bool followsFrames, std::function<double()> wallTime = WallTime);
    ~DeviceClock() { Store(); }

    double Now() const;
    /// Writes the time from which the next run continues; call it with each save.
    void Store() const;
    /// Once a frame, with its duration.
    void Advance(double elapsed);

 private:
    double Time() const { return _followsFrames ? _start + _elapsed : _wallTime(); }

    std::filesystem::path _file;
    bool _followsFrames;
    std::function<double()> _wallTime;
    double _start;
    double _elapsed = 0;
    double _offset = 0;  // ahead of the wall clock
    double _latest;
};

}  // namespace platform
