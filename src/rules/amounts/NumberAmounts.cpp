/*
 * Supplies amounts that need neither entity nor arguments: fixed numbers and random draws.
 * Settings are read once in the constructors. The two ranges draw from the shared random
 * generator, while the weighted choice has a generator of its own that starts from bits of the
 * shared one. Each kind is registered under its "type" key.
 */
#include "design/Factory.h"
#include "platform/base/random/Random.h"
#include "rules/amounts/Amount.h"

#include <cstdint>
#include <limits>
#include <vector>

namespace game {
namespace {

// Constant and random amounts.

class SingleAmount : public Amount {
 public:
    // The base needs its qualified name, because the member function Amount hides it inside this
    // class.
    explicit SingleAmount(const NodePtr& node)
        : game::Amount(node), _amount(Raw::GetDouble(node, "amount", 0)) {}
    double Generate(const IEntity*, const IArguments*) const override { return _amount; }

    double Amount() const { return _amount; }

 private:
    double _amount;
};

/// A random integer from min to max, inclusive.
class RangeAmount : public Amount {
 public:
    explicit RangeAmount(const NodePtr& node)
        : Amount(node), _min(Raw::GetInt(node, "min", 0)), _max(Raw::GetInt(node, "max", 0)) {
        // Generate passes max + 1, which would overflow int32_t for this value.
        if (_max == std::numeric_limits<int32_t>::max())
            throw std::invalid_argument("\"max\" must be below " + std::to_string(_max));
    }
    double Generate(const IEntity*, const IArguments*) const override {
        // The upper bound of Int is exclusive: 2 and 4 become Int(2, 5), which draws 2, 3 or 4.
        return Random::Shared().Int(_min, _max + 1);
    }

    int32_t Min() const { return _min; }
    int32_t Max() const { return _max; }

 private:
    int32_t _min;
    int32_t _max;
};

class FloatRangeAmount : public Amount {
 public:
    explicit FloatRangeAmount(const NodePtr& node)
        : Amount(node), _min(Raw::GetFloat(node, "min", 0)), _max(Raw::GetFloat(node, "max", 0)) {}
    double Generate(const IEntity*, const IArguments*) const override {
        return Random::Shared().Float(_min, _max);
    }

    float Min() const { return _min; }
    float Max() const { return _max; }

 private:
    float _min;
    float _max;
};

/// One entry of a weighted random choice.
class WeightAmount {
 public:
    explicit WeightAmount(const NodePtr& node)
        : _weight(Raw::GetFloat(node, "weight", 0)), _amount(Raw::GetFloat(node, "amount", 0)) {}
    float Weight() const { return _weight; }
    float Amount() const { return _amount; }

 private:
    float _weight, _amount;
};

/// A weighted random choice of numbers.
class RandomWeightAmount : public Amount {
 public:
    explicit RandomWeightAmount(const NodePtr& node) : Amount(node), _random(Random::Shared().Bits()) {
        for (const NodePtr& entry : Raw::GetNodeList(node, "amounts")) {
            _sum += _amounts.emplace_back(entry).Weight();
        }
    }
    /// Throws without entries.
    double Generate(const IEntity*, const IArguments*) const override {
        if (_amounts.empty()) throw std::logic_error("there is nothing in \"amounts\" to choose from");
        const double roll = _random.Fraction();
        double cumulative = 0;
        for (const WeightAmount& entry : _amounts) {
            cumulative += entry.Weight();
            // The first entry whose running share reaches the roll wins. With weights 1 and 3,
            // rolls up to 0.25 take the first entry; the others take the second, whose share is 4
            // / 4.
            if (roll <= cumulative / _sum) return entry.Amount();
        }
        // Reached when no share compares as large enough, for example when the weights are all 0
        // and 0 / 0 is NaN.
        return _amounts.back().Amount();
    }

 private:
    std::vector<WeightAmount> _amounts;
    float _sum = 0;
    // Mutable because a draw advances the generator inside the const Generate.
    mutable Random _random;
};

}  // namespace

void RegisterNumberAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, SingleAmount>("single");
    factory.AddVariant<IAmount, RangeAmount>("range");
    factory.AddVariant<IAmount, FloatRangeAmount>("float_range");
    factory.AddVariant<IAmount, RandomWeightAmount>("random_weight");
}

}  // namespace game
