/*
 * Keeps a time that moves only when Set is called, guarded by one mutex. Each Set wakes the
 * threads in Wait, which compare the new time with their own deadline.
 */
#include "ServerClock.h"

void ServerClock::Set(double now) {
    const std::lock_guard guard(_lock);
    // Zero stands for a clock that has not started.
    if (_start == 0) _start = now;
    _now = now;
    _changed.notify_all();
}

double ServerClock::Now() const {
    const std::lock_guard guard(_lock);
    return _now;
}

double ServerClock::Elapsed() const {
    const std::lock_guard guard(_lock);
    return _now - _start;
}

bool ServerClock::Wait(double seconds) const {
    std::unique_lock guard(_lock);
    const double end = _now + seconds;
    _changed.wait(guard, [&] { return _now >= end || _interrupted; });
    return !_interrupted;
}

void ServerClock::InterruptWaits(bool interrupted) {
    const std::lock_guard guard(_lock);
    _interrupted = interrupted;
    _changed.notify_all();
}
