#pragma once

#include "platform/base/Vector.h"

#include <cstdint>
#include <iterator>

namespace platform {

/// Pseudo-random generator that gives the same sequence on every platform. Locations are generated from saved
/// seeds, so never change how an operation consumes numbers.
class Random {
 public:
    /// Differs between instances.
    Random();
    explicit Random(uint64_t seed) : _state(seed) {}

    /// The stream for combat, loot and other randomness that is not saved. Anything reproducible needs its
    /// own generator.
    static Random& Shared();

    /// Makes the shared stream and every unseeded generator created from now on reproducible.
    static void SeedAll(uint64_t seed);

    uint64_t Bits();
    /// Both bounds inclusive.
    float Float(float low, float high);
    /// `high` is exclusive; an empty range gives `low`.
    int Int(int low, int high);
    /// A uniformly chosen element. The range must not be empty.
    decltype(auto) Pick(const auto& items) { return items[Int(0, static_cast<int>(std::size(items)))]; }
    /// 0 <= x < 1, in steps of 2^-53.
    double Fraction();
    /// Uniformly distributed.
    Vector2 InsideUnitCircle();
    /// Uniformly distributed.
    Vector3 InsideUnitSphere();

 private:
    uint64_t _state;
};

}  // namespace platform
