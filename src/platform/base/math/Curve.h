#pragma once

#include <initializer_list>
#include <span>
#include <vector>

namespace platform {

/// A value that changes over time, or loudness over distance: keys joined by cubic Hermite segments. Before
/// the first key and after the last one their values hold.
class Curve {
 public:
    struct Key {
        float time;
        float value;
        float slopeIn = 0;   ///< steepness when arriving at the key
        float slopeOut = 0;  ///< steepness when leaving it
    };
    struct Point {
        float time;
        float value;
    };

    Curve() = default;
    /// Keys are given in the order of their times.
    Curve(std::initializer_list<Key> keys) : _keys(keys) {}
    explicit Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}
    /// Smooth through the points, and between two of them never above or below both.
    static Curve Through(std::span<const Point> points);
    static Curve Through(std::initializer_list<Point> points) { return Through(std::span(points)); }

    /// 0 without any key.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return _keys; }

 private:
    std::vector<Key> _keys;
};

}  // namespace platform
