#pragma once

#include "design/Namespace.h"
#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

#include <functional>
#include <vector>

namespace game {

/// Base of the tweens: animates one property of its object. Configured in a template, started by code or
/// AutoPlay, and updated in the late frame by game time.
class TweenAnimation : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    /// Starts or restarts the tween. Does nothing without a duration.
    virtual void Play();
    /// Leaves the property as it is and drops the finish callbacks.
    void Stop();
    /// Also resets the property to its start value.
    void StopAndReset();
    /// From Play, the delay included, to the end or a stop.
    bool IsPlaying() const { return _isPlaying; }
    /// A one-shot callback for the next finish.
    void AddOnFinish(std::function<void(TweenAnimation&)> callback);

    static platform::Curve Smooth() { return {{0, 0}, {1, 1}}; }
    platform::Curve Curve = Smooth();  ///< easing: normalised time to interpolation factor
    bool AutoPlay = false;             ///< when it is created
    float Delay = 0;                   ///< seconds
    float Duration = 0;                ///< seconds of one pass
    bool Loop = false;                 ///< restarts after the end
    bool PinPong = false;              ///< ping-pong: plays in reverse after each pass
    bool InLocal = false;              ///< positions and rotations are in local space

 protected:
    /// The eased interpolation factor.
    float Factor() const { return Curve.At(_counter / Duration); }
    virtual void OnProcessUpdate() = 0;  ///< Writes the current value to the property.
    virtual void PinPongReset() = 0;     ///< Reverses the direction.
    virtual void Reset() = 0;            ///< Goes back to the configured start.

 private:
    Routine Wait(float delay);
    void Finish();

    bool _isPlaying = false;
    bool _pinPong = false;  // a reverse pass is still due
    bool _loop = false;
    bool _animate = false;
    float _counter = 0;  // seconds of this pass
    std::vector<std::function<void(TweenAnimation&)>> _finishCallbacks;
};

}  // namespace game
