#pragma once

#include "platform/base/Vector.h"
#include "ui/tweens/TweenAnimation.h"

namespace game {

/// Interpolates between two vectors.
class TweenVector3Animation : public TweenAnimation {
 public:
    void Read(Fields& fields) override;
    void Play() override;
    /// Plays in reverse.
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
    bool _played = false;  // until then the object keeps its template's value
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

/// Interpolates Euler angles component-wise.
class RotateAnimation final : public TweenVector3Animation {
 protected:
    void Apply(Vector3 value) override;
};

}  // namespace game
