#pragma once

#include "platform/base/Vector.h"
#include "ui/tweens/TweenAnimation.h"

namespace game {

/// Goes from one vector to another.
class TweenVector3Animation : public TweenAnimation {
 public:
    void Read(Fields& fields) override;
    void Play() override;
    /// From the end to the start.
    void PlayInvert();

    Vector3 From{0, 0, 0};
    Vector3 To{0, 0, 0};

 protected:
    void OnProcessUpdate() final;
    void PinPongReset() final;
    void Reset() final;
    virtual void Apply(Vector3 value) = 0;

 private:
    Vector3 _from{0, 0, 0};  // of this pass
    Vector3 _to{0, 0, 0};
    bool _played = false;  // before that the object keeps what its template gave it
};

/// Moves its object along a line.
class LineAnimation final : public TweenVector3Animation {
 protected:
    void Apply(Vector3 value) override;
};

class ScaleAnimation final : public TweenVector3Animation {
 protected:
    void Apply(Vector3 value) override;
};

/// Between Euler angles, each for itself.
class RotateAnimation final : public TweenVector3Animation {
 protected:
    void Apply(Vector3 value) override;
};

}  // namespace game
