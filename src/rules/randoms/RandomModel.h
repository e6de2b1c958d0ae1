#pragma once

#include "design/Description.h"
#include "platform/base/Event.h"

#include <cstdint>
#include <memory>
#include <string>

namespace game {

/// A generator whose whole state is a seed that is saved with the player, so reloading the game does not
/// reroll it.
class RandomModel : public IModel, public Identified {
 public:
    using Creation = std::unique_ptr<RandomModel>(const std::string& id, int32_t seed);

    /// A seed of 0 is replaced by a random one.
    RandomModel(std::string id, int32_t seed);

    int32_t Seed() const { return _seed; }
    void NextSeed();

    /// 0 <= x < 1. `incSeed` advances the seed first.
    virtual double GetDouble(bool incSeed) = 0;
    /// 0 <= x < max, and 0 for a max of 0; a negative one throws.
    virtual int32_t GetInt(int32_t max, bool incSeed) = 0;

    // From min to max, exclusive. The seed advances.
    int32_t FromRange(int32_t min, int32_t max);
    double FromRange(double min, double max);
    float FromRange(float min, float max);

    /// The seed advanced.
    Event<RandomModel&> Changed;

 private:
    int32_t _seed;
};

/// A sine hash of the seed.
class SinRandomModel : public RandomModel {
 public:
    using RandomModel::RandomModel;
    /// The value for a seed, for callers that store their own.
    static double At(double seed);
    double GetDouble(bool incSeed) override;
    int32_t GetInt(int32_t max, bool incSeed) override;
};

}  // namespace game
