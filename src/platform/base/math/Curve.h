#pragma once

#include <initializer_list>
#include <span>
#include <vector>

namespace platform {

/// Keyframed cubic Hermite curve. It is clamped before the first keyframe and after the last.
class Curve {
 public:
    struct Key {
        float time;
        float value;
        float slopeIn = 0;   ///< in tangent
        float slopeOut = 0;  ///< out tangent
    };
    struct Point {
        float time;
        float value;
    };

    Curve() = default;
    /// Keyframes must be sorted by time.
    Curve(std::initializer_list<Key> keys) : _keys(keys) {}
    explicit Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}
    /// Monotone cubic interpolation: never overshoots between two points.
    static Curve Through(std::span<const Point> points);
    static Curve Through(std::initializer_list<Point> points) { return Through(std::span(points)); }

    /// 0 without any key.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return _keys; }

 private:
    std::vector<Key> _keys;
};

}  // namespace platform
