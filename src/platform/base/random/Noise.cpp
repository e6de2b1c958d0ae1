#include "platform/base/random/Noise.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace platform {
namespace {

/// Dot product of the offset with the lattice point's gradient, one of eight chosen by hash.
float GradientDot(uint32_t cellX, uint32_t cellY, float x, float y) {
    uint32_t bits = cellX * 0x85EBCA6Bu ^ cellY * 0xC2B2AE35u;
    bits = (bits ^ bits >> 15) * 0x2C1B3C6Du;
    bits = (bits ^ bits >> 12) * 0x297A2D39u;
    constexpr float d = 0.70710678f;
    static constexpr float directions[8][2] = {{1, 0},  {d, d},   {0, 1},  {-d, d},
                                               {-1, 0}, {-d, -d}, {0, -1}, {d, -d}};
    const float(&direction)[2] = directions[bits >> 29];
    return direction[0] * x + direction[1] * y;
}

float Fade(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }
float Mix(float a, float b, float t) { return a + (b - a) * t; }

/// Wraps huge coordinates, whose conversion to an integer would be undefined.
uint32_t Cell(float floor) { return static_cast<uint32_t>(static_cast<int64_t>(std::fmod(floor, 0x1p32f))); }

}  // namespace

float PerlinNoise(float x, float y) {
    if (!std::isfinite(x) || !std::isfinite(y)) return 0.5f;
    const float floorX = std::floor(x);
    const float floorY = std::floor(y);
    const uint32_t cellX = Cell(floorX);
    const uint32_t cellY = Cell(floorY);
    x -= floorX;
    y -= floorY;
    const float low = Mix(GradientDot(cellX, cellY, x, y), GradientDot(cellX + 1, cellY, x - 1, y), Fade(x));
    const float high = Mix(GradientDot(cellX, cellY + 1, x, y - 1),
                           GradientDot(cellX + 1, cellY + 1, x - 1, y - 1), Fade(x));
    constexpr float highest = 0.70710678f;  // reached in the middle of a cell
    return std::clamp(0.5f + Mix(low, high, Fade(y)) / (2 * highest), 0.0f, 1.0f);
}

}  // namespace platform
