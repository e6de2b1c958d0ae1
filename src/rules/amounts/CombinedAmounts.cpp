#include "rules/amounts/CombinedAmounts.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"

namespace game {

SumAmount::SumAmount(const NodePtr& node) : Amount(node), _amounts(BuildRules<IAmount>(node, "amounts")) {}

double SumAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    double sum = 0;
    for (const auto& amount : _amounts) sum += amount->Generate(entity, arguments);
    return sum;
}

MultAmount::MultAmount(const NodePtr& node)
    : Amount(node), _first(BuildRule<IAmount>(node, "first")), _second(BuildRule<IAmount>(node, "second")) {}

double MultAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    const double first = _first->Generate(entity, arguments);
    return first * _second->Generate(entity, arguments);
}

ConditionAmount::ConditionAmount(const NodePtr& node, std::string_view trueKey, std::string_view falseKey)
    : Amount(node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _trueAmount(BuildRule<IAmount>(node, trueKey)),
      _falseAmount(BuildRule<IAmount>(node, falseKey)) {}

double ConditionAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    const IAmount& chosen = _requirement->Check(entity, arguments) ? *_trueAmount : *_falseAmount;
    return chosen.Generate(entity, arguments);
}

ExternalAmount::ExternalAmount(const NodePtr& node)
    : Amount(node), _amount(RawNodeExtension::GetId(node, "id", "amounts")) {}

double ExternalAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    return _amount.Evaluate(GameContext::Current().Design().Amounts,
                            [&](const auto& entry) { return entry.Amount().Generate(entity, arguments); });
}

void RegisterCombinedAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, SumAmount>("sum");
    factory.AddVariant<IAmount, MultAmount>("mult");
    factory.AddVariant<IAmount, ConditionAmount>("condition");
    factory.AddVariant<IAmount, CriticalAmount>("critical");
    factory.AddVariant<IAmount, ExternalAmount>("external");
}

}  // namespace game
