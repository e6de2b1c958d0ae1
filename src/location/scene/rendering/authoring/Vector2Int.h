/*
 * Integer vector arithmetic for grid-like coordinates. Results stay in int: quotients truncate
 * toward zero, and the root is taken in double and then cut to int. The type has no hidden state,
 * so values can be copied and compared freely.
 */
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

namespace game {

/// Integer 2D vector. Lengths and quotients are truncated.
struct Vector2Int {
    int x = 0;
    int y = 0;

    static const Vector2Int zero, one, right, left, up, down;

    int sqrMagnitude() const { return x * x + y * y; }
    // Widening to double before multiplying keeps large components from overflowing int. {3, 4}
    // gives 5, and {1, 1} gives 1 because 1.41 is truncated.
    int magnitude() const {
        return static_cast<int>(std::sqrt(static_cast<double>(x) * x + static_cast<double>(y) * y));
    }
    // The length check prevents a division by zero. {5, 0} gives {1, 0}, while {3, 4} / 5
    // truncates to {0, 0}.
    Vector2Int normalized() const { return magnitude() < 1 ? Vector2Int{} : *this / magnitude(); }
    void Normalize() { *this = normalized(); }
    static int Dot(Vector2Int a, Vector2Int b) { return a.x * b.x + a.y * b.y; }
    // Shifting as unsigned keeps a negative y well defined.
    int GetHashCode() const { return x ^ static_cast<int>(static_cast<uint32_t>(y) << 2); }
    std::string ToString() const { return "(" + std::to_string(x) + ", " + std::to_string(y) + ")"; }

    Vector2Int operator+(Vector2Int other) const { return {x + other.x, y + other.y}; }
    Vector2Int operator-(Vector2Int other) const { return {x - other.x, y - other.y}; }
    Vector2Int operator-() const { return {-x, -y}; }
    Vector2Int operator*(int factor) const { return {x * factor, y * factor}; }
    Vector2Int operator/(int divisor) const { return {x / divisor, y / divisor}; }
    friend Vector2Int operator*(int factor, Vector2Int vector) { return vector * factor; }
    friend bool operator==(Vector2Int, Vector2Int) = default;
};

inline const Vector2Int Vector2Int::zero{0, 0}, Vector2Int::one{1, 1}, Vector2Int::right{1, 0},
    Vector2Int::left{-1, 0}, Vector2Int::up{0, 1}, Vector2Int::down{0, -1};

}  // namespace game
