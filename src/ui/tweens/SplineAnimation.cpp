/*
 * Moves an object along a quadratic or cubic Bézier curve, timed by the base tween. Play copies
 * the configured points into working ones, and each update evaluates the curve through the virtual
 * PositionAt, so the cubic variant replaces only the formula and adds a control point.
 */
#include "ui/tweens/SplineAnimation.h"

#include "platform/scene/Fields.h"

#include <utility>

namespace game {

void SplineAnimation::Read(Fields& fields) {
    TweenAnimation::Read(fields);
    fields.Get("from", From);
    fields.Get("to", To);
    fields.Get("point", Point);
}

void SplineAnimation::Play() {
    _played = true;
    _from = From;
    _point = Point;
    _to = To;
    TweenAnimation::Play();
}

Vector3 SplineAnimation::SquareSplineDraw3D(Vector3 start, Vector3 first, Vector3 finish, float t) {
    const float rest = 1 - t;
    // The weights sum to 1; at t = 0.5 they are 0.25, 0.5 and 0.25.
    return rest * rest * start + 2 * t * rest * first + t * t * finish;
}

Vector3 SplineAnimation::CubicSplineDraw3D(Vector3 start, Vector3 first, Vector3 second, Vector3 finish,
                                           float t) {
    const float rest = 1 - t;
    return rest * rest * rest * start + 3 * t * rest * rest * first + 3 * t * t * rest * second +
           t * t * t * finish;
}

void SplineAnimation::OnProcessUpdate() { Apply(PositionAt(Factor())); }

Vector3 SplineAnimation::PositionAt(float factor) const {
    return SquareSplineDraw3D(_from, _point, _to, factor);
}

void SplineAnimation::PinPongReset() { std::swap(_from, _to); }

void SplineAnimation::Reset() {
    _from = From;
    _to = To;
    // Destruction also resets, so a tween that was never played must not move its object.
    if (_played) Apply(From);
}

void SplineAnimation::Apply(Vector3 position) {
    InLocal ? Object()->SetLocalPosition(position) : Object()->SetPosition(position);
}

void CubicSplineAnimation::Read(Fields& fields) {
    SplineAnimation::Read(fields);
    fields.Get("point2", Point2);
}

void CubicSplineAnimation::Play() {
    _point2 = Point2;
    SplineAnimation::Play();
}

void CubicSplineAnimation::PinPongReset() {
    SplineAnimation::PinPongReset();
    // The control points trade places with the ends, so the reverse pass retraces the same curve.
    // A quadratic curve has just one and needs only its ends swapped.
    std::swap(_point, _point2);
}

Vector3 CubicSplineAnimation::PositionAt(float factor) const {
    return CubicSplineDraw3D(_from, _point, _point2, _to, factor);
}

}  // namespace game
