#pragma once

#include "design/Namespace.h"
#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

#include <functional>
#include <vector>

namespace game {

/// Moves one property of its own object over time. A template sets it up; code starts it and may wait for its
/// end. It moves on after everything else in a frame, by game time.
class TweenAnimation : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    /// Begins a pass, from its start even when one is under way. Nothing happens without a duration.
    virtual void Play();
    /// The property stays as it is; nobody is told.
    void Stop();
    /// The property goes back to its start.
    void StopAndReset();
    /// From Play, the delay included, to the end or a stop.
    bool IsPlaying() const { return _isPlaying; }
    /// Called once, at the next end.
    void AddOnFinish(std::function<void(TweenAnimation&)> callback);

    static platform::Curve Smooth() { return {{0, 0}, {1, 1}}; }
    platform::Curve Curve = Smooth();  ///< from the share of the time to the share of the way
    bool AutoPlay = false;             ///< when it is created
    float Delay = 0;                   ///< seconds
    float Duration = 0;                ///< seconds of one pass
    bool Loop = false;                 ///< begins anew after the end
    bool PinPong = false;              ///< plays back after each pass
    bool InLocal = false;              ///< positions and rotations count from the parent

 protected:
    /// How far the property has come.
    float Factor() const { return Curve.At(_counter / Duration); }
    virtual void OnProcessUpdate() = 0;  ///< Gives the property its present value.
    virtual void PinPongReset() = 0;     ///< Turns the pass round.
    virtual void Reset() = 0;            ///< Goes back to the configured start.

 private:
    Routine Wait(float delay);
    void Finish();

    bool _isPlaying = false;
    bool _pinPong = false;  // a way back is still due
    bool _loop = false;
    bool _animate = false;
    float _counter = 0;  // seconds of this pass
    std::vector<std::function<void(TweenAnimation&)>> _finishCallbacks;
};

}  // namespace game
