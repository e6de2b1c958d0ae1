#include "platform/base/random/Random.h"

#include <atomic>
#include <optional>
#include <random>

namespace platform {
namespace {

std::optional<uint64_t> globalSeed;
std::atomic<uint64_t> seededGenerators = 0;

uint64_t Entropy() {
    if (globalSeed) return Random(Random(*globalSeed).Bits() + ++seededGenerators).Bits();
    std::random_device device;
    return static_cast<uint64_t>(device()) << 32 | device();
}

}  // namespace

Random::Random() : _state(Entropy()) {}

void Random::SeedAll(uint64_t seed) {
    Random& shared = Shared();
    globalSeed = seed;
    seededGenerators = 0;
    shared = Random();
}

Random& Random::Shared() {
    static Random shared;
    return shared;
}

/// SplitMix64: every seed has the full period, and neighbouring seeds are uncorrelated.
uint64_t Random::Bits() {
    uint64_t bits = _state += 0x9E3779B97F4A7C15u;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9u;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EBu;
    return bits ^ bits >> 31;
}

float Random::Float(float low, float high) {
    constexpr double last = (1 << 24) - 1;
    const double share = static_cast<double>(Bits() >> 40) / last;
    // Not low + (high - low) * share, which may round past the end.
    return static_cast<float>(low * (1 - share) + high * share);
}

int Random::Int(int low, int high) {
    const uint64_t bits = Bits() >> 32;
    if (high <= low) return low;
    const uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
    return static_cast<int>(low + static_cast<int64_t>(bits * count >> 32));
}

double Random::Fraction() { return static_cast<double>(Bits() >> 11) * 0x1p-53; }

// Rejection sampling avoids sine and square root, whose last bits differ between math libraries.
Vector2 Random::InsideUnitCircle() {
    for (;;) {
        const float x = Float(-1, 1);
        const float y = Float(-1, 1);
        if (x * x + y * y <= 1) return {x, y};
    }
}

Vector3 Random::InsideUnitSphere() {
    for (;;) {
        const float x = Float(-1, 1);
        const float y = Float(-1, 1);
        const float z = Float(-1, 1);
        if (x * x + y * y + z * z <= 1) return {x, y, z};
    }
}

}  // namespace platform
