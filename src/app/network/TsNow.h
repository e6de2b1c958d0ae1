#pragma once

#include "design/GameContext.h"

namespace game {

/// The clock of the game. The server sets it, the frames move it on in between, and it never goes back. It
/// stops when it has run too far ahead of the last word from the server.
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
