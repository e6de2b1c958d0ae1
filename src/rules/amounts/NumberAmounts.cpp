#include "rules/amounts/NumberAmounts.h"

#include "design/Factory.h"

#include <limits>

namespace game {

SingleAmount::SingleAmount(const NodePtr& node)
    : game::Amount(node), _amount(Raw::GetDouble(node, "amount", 0)) {}

RangeAmount::RangeAmount(const NodePtr& node)
    : Amount(node), _min(Raw::GetInt(node, "min", 0)), _max(Raw::GetInt(node, "max", 0)) {
    if (_max == std::numeric_limits<int32_t>::max())
        throw std::invalid_argument("\"max\" must be below " + std::to_string(_max));
}

double RangeAmount::Generate(const IEntity*, const IArguments*) const {
    return Random::Shared().Int(_min, _max + 1);
}

FloatRangeAmount::FloatRangeAmount(const NodePtr& node)
    : Amount(node), _min(Raw::GetFloat(node, "min", 0)), _max(Raw::GetFloat(node, "max", 0)) {}

double FloatRangeAmount::Generate(const IEntity*, const IArguments*) const {
    return Random::Shared().Float(_min, _max);
}

WeightAmount::WeightAmount(const NodePtr& node)
    : _weight(Raw::GetFloat(node, "weight", 0)), _amount(Raw::GetFloat(node, "amount", 0)) {}

RandomWeightAmount::RandomWeightAmount(const NodePtr& node) : Amount(node), _random(Random::Shared().Bits()) {
    for (const NodePtr& entry : Raw::GetNodeList(node, "amounts")) {
        _sum += _amounts.emplace_back(entry).Weight();
    }
}

double RandomWeightAmount::Generate(const IEntity*, const IArguments*) const {
    if (_amounts.empty()) throw std::logic_error("there is nothing in \"amounts\" to choose from");
    const double roll = _random.Fraction();
    double cumulative = 0;
    for (const WeightAmount& entry : _amounts) {
        cumulative += entry.Weight();
        if (roll <= cumulative / _sum) return entry.Amount();
    }
    return _amounts.back().Amount();
}

void RegisterNumberAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, SingleAmount>("single");
    factory.AddVariant<IAmount, RangeAmount>("range");
    factory.AddVariant<IAmount, FloatRangeAmount>("float_range");
    factory.AddVariant<IAmount, RandomWeightAmount>("random_weight");
}

}  // namespace game
