#pragma once

#include <condition_variable>
#include <mutex>

/// The server's time, in seconds since 1970. The game tells it in every frame, so that a scripted run, whose
/// frames follow each other as fast as the machine allows, meets a server that lives at the same speed.
class ServerClock {
 public:
    /// The first call sets the start.
    void Set(double now);

    double Now() const;
    /// Seconds since the start.
    double Passed() const;
    /// Waits until that many more seconds have passed, or the clock is ended.
    void Wait(double seconds) const;
    bool HasEnded() const;
    /// Lets everybody go who waits.
    void End();

 private:
    mutable std::mutex _lock;
    mutable std::condition_variable _changed;
    double _start = 0;
    double _now = 0;
    bool _ended = false;
};
