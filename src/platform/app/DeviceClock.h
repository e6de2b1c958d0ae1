#pragma once

#include <filesystem>

namespace platform {

/// What time it is on this device, in seconds since 1970. In a scripted run the frames make the time, so that
/// a night passes in a second; a later run with the same data folder goes on from there, since its save would
/// else lie in the future.
class DeviceClock {
 public:
    DeviceClock(std::filesystem::path file, bool followsFrames);
    ~DeviceClock();

    double Now() const;
    /// Once a frame, with the seconds that it counts.
    void Advance(double elapsed) { _elapsed += elapsed; }

 private:
    std::filesystem::path _file;
    bool _followsFrames;
    double _start;
    double _offset = 0;  // of the wall clock, from an earlier scripted run
    double _elapsed = 0;
};

}  // namespace platform
