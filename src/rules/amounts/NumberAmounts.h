/*
 * Declares amounts that yield a constant or a random number without looking at the entity or the
 * arguments. Their settings are fixed at construction. The only member that changes later is the
 * generator of the weighted choice, which advances with each draw.
 */
#pragma once

#include "platform/base/random/Random.h"
#include "rules/amounts/Amount.h"

#include <cstdint>
#include <vector>

namespace game {

// Constant and random amounts.

class SingleAmount : public Amount {
 public:
    explicit SingleAmount(const NodePtr& node);
    double Generate(const IEntity*, const IArguments*) const override { return _amount; }

    double Amount() const { return _amount; }

 private:
    double _amount;
};

/// A random integer from min to max, inclusive.
class RangeAmount : public Amount {
 public:
    // Throws std::invalid_argument if "max" is the largest int32_t, because the draw uses max + 1.
    explicit RangeAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

    int32_t Min() const { return _min; }
    int32_t Max() const { return _max; }

 private:
    int32_t _min;
    int32_t _max;
};

class FloatRangeAmount : public Amount {
 public:
    explicit FloatRangeAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

    float Min() const { return _min; }
    float Max() const { return _max; }

 private:
    float _min;
    float _max;
};

/// One entry of a weighted random choice.
class WeightAmount {
 public:
    // Both keys default to 0, so an entry without a weight adds nothing to the total.
    explicit WeightAmount(const NodePtr& node);
    float Weight() const { return _weight; }
    float Amount() const { return _amount; }

 private:
    float _weight, _amount;
};

/// A weighted random choice of numbers.
class RandomWeightAmount : public Amount {
 public:
    explicit RandomWeightAmount(const NodePtr& node);
    /// Throws without entries.
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::vector<WeightAmount> _amounts;
    // Total of the weights in _amounts. Generate divides by it, so it must change along with the
    // list.
    float _sum = 0;
    mutable Random _random;
};

}  // namespace game
