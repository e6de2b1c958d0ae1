#pragma once

#include <filesystem>
#include <optional>

namespace platform {

/// The device's clock, in Unix time. In a scripted run it advances with the frames, so that a night passes in
/// a second; a later run with the same data folder continues from there, or its save would lie in the future.
class DeviceClock {
 public:
    /// `start` replaces the wall clock as the starting time of a clock that follows the frames.
    DeviceClock(std::filesystem::path file, bool followsFrames, std::optional<double> start = {});
    ~DeviceClock();

    double Now() const;
    /// Writes the time from which the next run continues. The destructor does so too.
    void Store() const;
    /// Once a frame, with its duration.
    void Advance(double elapsed) { _elapsed += elapsed; }

 private:
    std::filesystem::path _file;
    bool _followsFrames;
    double _start;
    double _offset = 0;  // ahead of the wall clock, from an earlier scripted run
    double _elapsed = 0;
};

}  // namespace platform
