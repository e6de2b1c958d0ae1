#pragma once

#include "platform/base/Vector.h"

#include <cstdint>

namespace platform {

/// A stream of chance. The same seed gives the same numbers on every machine and with every library, so a
/// place that is laid out from its saved seed looks the same for ever: never change what an operation draws.
class Random {
 public:
    /// Unseeded: another stream at every call.
    Random();
    explicit Random(uint64_t seed) : _state(seed) {}

    /// The stream that fights, loot and all other unsaved chance share. Whatever must come out the same again
    /// has a generator of its own.
    static Random& Shared();

    /// Makes the shared stream and every unseeded generator created from now on reproducible.
    static void SeedAll(uint64_t seed);

    uint64_t Bits();
    /// Both ends are possible.
    float Float(float low, float high);
    /// Never `high`, unless the range is empty: that gives `low`.
    int Int(int low, int high);
    /// 0 <= x < 1, in steps of 2^-53.
    double Fraction();
    /// Evenly spread over the area of the disc of radius 1.
    Vector2 InsideUnitCircle();
    /// Evenly spread over the volume of the sphere of radius 1.
    Vector3 InsideUnitSphere();

 private:
    uint64_t _state;
};

}  // namespace platform
