/*
 * Draws repeatable numbers from a single integer seed. A draw first steps the seed by one if asked
 * to, then hashes it, so equal seeds give equal values.
 */
#include "rules/randoms/RandomModel.h"

#include "platform/base/Math.h"
#include "platform/base/random/Random.h"

#include <cmath>
#include <stdexcept>

namespace game {

RandomModel::RandomModel(std::string id, int32_t seed)
    : Identified(std::move(id)), _seed(seed == 0 ? Random::Shared().Int(1, 50000) : seed) {}

void RandomModel::NextSeed() {
    // The addition is unsigned because overflow of a signed integer would be undefined.
    _seed = static_cast<int32_t>(static_cast<uint32_t>(_seed) + 1);  // wraps around
    Changed.Raise(*this);
}

// The seed advances even when min equals max.
int32_t RandomModel::FromRange(int32_t min, int32_t max) { return min + GetInt(max - min, true); }
double RandomModel::FromRange(double min, double max) { return (max - min) * GetDouble(true) + min; }
float RandomModel::FromRange(float min, float max) {
    return static_cast<float>(static_cast<double>(max - min) * GetDouble(true)) + min;
}

double SinRandomModel::At(double seed) {
    const auto scrambled = static_cast<int64_t>(std::sin(seed) * 0x1p32);
    // Keeps the low 16 bits of the scaled sine. The result is a multiple of 1/65536, at most
    // 65535/65536, and a negative sine also lands in that range.
    return static_cast<uint16_t>(scrambled) * 0x1p-16;
}

double SinRandomModel::GetDouble(bool incSeed) {
    if (incSeed) NextSeed();
    return At(Seed());
}

int32_t SinRandomModel::GetInt(int32_t max, bool incSeed) {
    // Tested before the draw, so a rejected max leaves the seed unchanged.
    if (max < 0) throw std::out_of_range("max must be >= 0, not " + std::to_string(max));
    return TruncateToInt(max * GetDouble(incSeed));
}

}  // namespace game
