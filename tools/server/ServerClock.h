#pragma once

#include <condition_variable>
#include <mutex>

/// The server's time, in seconds since 1970. The client sends it every frame, so that the server keeps pace
/// with a scripted run, which is faster than real time.
class ServerClock {
 public:
    /// The first call sets the start.
    void Set(double now);

    double Now() const;
    /// Seconds since the start.
    double Elapsed() const;
    /// Blocks until that many more seconds have passed; false when interrupted.
    bool Wait(double seconds) const;
    /// While true, Wait returns at once, so that the thread that sets the time can join those that wait for
    /// it.
    void InterruptWaits(bool interrupted);

 private:
    mutable std::mutex _lock;
    mutable std::condition_variable _changed;
    double _start = 0;
    double _now = 0;
    bool _interrupted = false;
};
