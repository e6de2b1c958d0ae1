/*
 * Builds smooth curves through points and evaluates them. Through chooses one tangent per point
 * from the slopes on both sides, and At blends the two keys around a time with the cubic Hermite
 * polynomials.
 */
#include "platform/base/math/Curve.h"

#include <algorithm>

namespace platform {

Curve Curve::Through(std::span<const Point> points) {
    std::vector<Key> keys;
    keys.reserve(points.size());
    for (const Point& point : points) keys.push_back({point.time, point.value});
    // Divides by the time between neighbours, so they must not share a time.
    const auto steepness = [&](size_t i) {
        return (points[i + 1].value - points[i].value) / (points[i + 1].time - points[i].time);
    };
    // The first and last key keep slope 0. Between slopes 1 and 3 the tangent is 2 * 3 / 4 = 1.5.
    for (size_t i = 1; i + 1 < keys.size(); ++i) {
        const float before = steepness(i - 1);
        const float after = steepness(i);
        // The harmonic mean stays below three times either secant slope, which keeps the segments monotone.
        // Extrema get a zero tangent.
        if (before * after > 0) keys[i].slopeIn = keys[i].slopeOut = 2 * before * after / (before + after);
    }
    return Curve(std::move(keys));
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    // The first key after the time, so the span below is never zero.
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
    if (next == _keys.begin()) return _keys.front().value;
    if (next == _keys.end()) return _keys.back().value;

    const Key& from = *(next - 1);
    const Key& to = *next;
    const float span = to.time - from.time;
    const float t = (time - from.time) / span;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time while t runs from 0 to 1, so the span scales them.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.slopeOut +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * span * to.slopeIn;
}

}  // namespace platform
