#pragma once

#include "design/GameContext.h"

namespace game {

/// The server clock: synchronised by pings, advanced by frames in between, and monotonic. It stops when it is
/// too far ahead of the last server time.
class TsNow : public ITsNow {
 public:
    /// Both in seconds.
    TsNow(double ts, double maxAberration) : _now(ts), _serverTime(ts), _maxAberration(maxAberration) {}

    double Now() const override { return _now; }
    void Sync(double ts) {
        _serverTime = ts;
        if (_now < ts) _now = ts;
    }
    void Update(double dt) {
        if (_now <= _serverTime + _maxAberration) _now += dt;
    }

 private:
    double _now;
    double _serverTime;
    double _maxAberration;
};

}  // namespace game
