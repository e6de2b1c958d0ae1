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
    /// Waits until that many more seconds have passed; false when the wait was broken off.
    bool Wait(double seconds) const;
    /// While true, nobody waits. Who tells the time must not stand still for those that wait for it.
    void BreakWaits(bool broken);

 private:
    mutable std::mutex _lock;
    mutable std::condition_variable _changed;
    double _start = 0;
    double _now = 0;
    bool _waitsAreBroken = false;
};
