#pragma once

#include "platform/base/Vector.h"
#include "ui/tweens/TweenAnimation.h"

namespace game {

/// Moves its object along a quadratic Bézier curve.
class SplineAnimation : public TweenAnimation {
 public:
    void Read(Fields& fields) override;
    void Play() override;

    Vector3 From{0, 0, 0};
    Vector3 To{0, 0, 0};
    Vector3 Point{0, 0, 0};

    // Bézier evaluation, `t` from 0 to 1.
    static Vector3 SquareSplineDraw3D(Vector3 start, Vector3 first, Vector3 finish, float t);
    static Vector3 CubicSplineDraw3D(Vector3 start, Vector3 first, Vector3 second, Vector3 finish, float t);
    static Vector3 LineMiddle(Vector3 start, Vector3 finish) { return (start + finish) / 2.0f; }

 protected:
    void OnProcessUpdate() final;
    void PinPongReset() override;
    void Reset() final;
    virtual Vector3 PositionAt(float factor) const;

    // Of this pass.
    Vector3 _from{0, 0, 0};
    Vector3 _point{0, 0, 0};
    Vector3 _to{0, 0, 0};

 private:
    void Apply(Vector3 position);

    bool _played = false;
};

/// Moves its object along a cubic Bézier curve.
class CubicSplineAnimation final : public SplineAnimation {
 public:
    void Read(Fields& fields) override;
    void Play() override;

    Vector3 Point2{0, 0, 0};

 private:
    void PinPongReset() override;
    Vector3 PositionAt(float factor) const override;

    Vector3 _point2{0, 0, 0};
};

}  // namespace game
