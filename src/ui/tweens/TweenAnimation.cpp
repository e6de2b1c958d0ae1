/*
 * Drives the timing that the concrete tweens share. Play arms the flags, at once or after a delay,
 * and each late frame then advances the counter and has the subclass write its value. When a pass
 * is over, the tween reverses, loops or finishes, in that order of preference.
 */
#include "ui/tweens/TweenAnimation.h"

#include "platform/base/Event.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <utility>

namespace game {

void TweenAnimation::Read(Fields& fields) {
    fields.Get("curve", Curve);
    fields.Get("autoPlay", AutoPlay);
    fields.Get("delay", Delay);
    fields.Get("duration", Duration);
    fields.Get("loop", Loop);
    fields.Get("pinPong", PinPong);
    fields.Get("inLocal", InLocal);
    fields.Offer<&TweenAnimation::Play>("Play", this);
    fields.Offer<&TweenAnimation::Stop>("Stop", this);
    fields.Offer<&TweenAnimation::StopAndReset>("StopAndReset", this);
}

void TweenAnimation::OnCreate() {
    if (AutoPlay) Play();
}

void TweenAnimation::OnDestroy() { StopAndReset(); }

void TweenAnimation::Play() {
    // Factor divides by Duration, so it must be positive.
    if (Duration <= 0) return;
    _isPlaying = true;
    _loop = Loop;
    _pinPong = PinPong;
    _counter = 0;
    if (Delay > 0) {
        StartRoutine(Wait(Delay));
    } else {
        _animate = true;
    }
}

Routine TweenAnimation::Wait(float delay) {
    co_await Seconds{delay};
    _animate = true;
}

void TweenAnimation::Stop() {
    // This cancels a pending delay, which would otherwise start the animation after the stop.
    StopRoutines();
    _finishCallbacks.clear();
    _animate = false;
    _isPlaying = false;
}

void TweenAnimation::StopAndReset() {
    Reset();
    Stop();
}

void TweenAnimation::AddOnFinish(std::function<void(TweenAnimation&)> callback) {
    _finishCallbacks.push_back(std::move(callback));
}

void TweenAnimation::OnLateFrame() {
    if (!_animate) return;
    // The end is noticed one frame after the last value was written, so that value stays for a
    // frame.
    if (_counter < Duration) {
        _counter += static_cast<float>(Time().delta);
        OnProcessUpdate();
    } else if (_pinPong) {
        _pinPong = false;
        PinPongReset();
        _counter = 0;
    } else if (_loop) {
        // Each loop gets its own reverse pass again.
        _pinPong = PinPong;
        Reset();
        _counter = 0;
    } else {
        Finish();
    }
}

/// A callback may add callbacks, replay this tween or destroy it.
void TweenAnimation::Finish() {
    // The flags are cleared before the callbacks, so that a replay started by one of them is kept.
    _animate = false;
    _isPlaying = false;
    // Taking the list out first leaves callbacks added meanwhile for the next finish.
    for (const auto& callback : std::exchange(_finishCallbacks, {})) {
        Guarded("a tween finish callback", [&] { callback(*this); });
    }
}

}  // namespace game
