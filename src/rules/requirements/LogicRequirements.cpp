#include "rules/requirements/LogicRequirements.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/random/Random.h"
#include "rules/Arguments.h"

#include <algorithm>

namespace game {

AndRequirement::AndRequirement(const NodePtr& node)
    : Requirement(node), _requirements(BuildRules<IRequirement>(node, "requirements")) {}

bool AndRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return std::ranges::all_of(_requirements, [&](const auto& it) { return it->Check(entity, arguments); });
}

OrRequirement::OrRequirement(const NodePtr& node)
    : Requirement(node), _requirements(BuildRules<IRequirement>(node, "requirements")) {}

bool OrRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return std::ranges::any_of(_requirements, [&](const auto& it) { return it->Check(entity, arguments); });
}

NotRequirement::NotRequirement(const NodePtr& node)
    : Requirement(node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}

bool NotRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return !_requirement->Check(entity, arguments);
}

ExternalRequirement::ExternalRequirement(const NodePtr& node)
    : Requirement(node), _requirement(Raw::GetId(node, "id", "requirements")) {}

bool ExternalRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return _requirement.Evaluate(GameContext::Current().Design().Requirements, [&](const auto& entry) {
        return entry.Requirement().Check(entity, arguments);
    });
}

OperationRequirement::OperationRequirement(const NodePtr& node)
    : Requirement(node),
      _first(BuildRule<IAmount>(node, "first")),
      _second(BuildRule<IAmount>(node, "second")),
      _comprassion(BuildRule<IComprasion>(node, "operation")) {}

bool OperationRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    const double first = _first->Generate(entity, arguments);
    const double second = _second->Generate(entity, arguments);
    return _comprassion->Check(first, second);
}

GreaterRequirement::GreaterRequirement(const NodePtr& node)
    : Requirement(node),
      _first(BuildRule<IAmount>(node, "first")),
      _second(BuildRule<IAmount>(node, "second")) {}

bool GreaterRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    const double first = _first->Generate(entity, arguments);
    const double second = _second->Generate(entity, arguments);
    return first > second;
}

StringArgumentRequirement::StringArgumentRequirement(const NodePtr& node)
    : Requirement(node),
      _argument(Raw::GetString(node, "argument", "")),
      _value(Raw::GetString(node, "value", "")) {}

bool StringArgumentRequirement::Check(const IEntity*, const IArguments* arguments) const {
    return Given(arguments, _argument).GetString(_argument) == _value;
}

ProbabilityRequirement::ProbabilityRequirement(const NodePtr& node)
    : Requirement(node), _probability(Raw::GetFloat(node, "probability", 0)) {}

bool ProbabilityRequirement::Check(const IEntity*, const IArguments*) const {
    return _probability >= Random::Shared().Float(0, 1);
}

PlatformRequirement::PlatformRequirement(const NodePtr& node)
    : Requirement(node), _holds(Raw::GetString(node, "platform", "") == "android") {}

AdEnableRequirement::AdEnableRequirement(const NodePtr& node)
    : Requirement(node), _placementId(Raw::GetString(node, "placement_id", "")) {}

bool AdEnableRequirement::Check(const IEntity*, const IArguments*) const {
    return GameContext::Current().Adverts().CheckEnable(_placementId);
}

PlayerCharacterRequirement::PlayerCharacterRequirement(const NodePtr& node)
    : Requirement(node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}

bool PlayerCharacterRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return _requirement->Check(&PartOf<IEntity>(entity, "character"), arguments);
}

void RegisterLogicRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, TrueRequirement>("true");
    factory.AddVariant<IRequirement, FalseRequirement>("false");
    factory.AddVariant<IRequirement, AndRequirement>("and");
    factory.AddVariant<IRequirement, OrRequirement>("or");
    factory.AddVariant<IRequirement, NotRequirement>("not");
    factory.AddVariant<IRequirement, ExternalRequirement>("external");
    factory.AddVariant<IRequirement, OperationRequirement>("operation");
    factory.AddVariant<IRequirement, GreaterRequirement>("greater");
    factory.AddVariant<IRequirement, NullArgumentRequirement>("null_argument");
    factory.AddVariant<IRequirement, StringArgumentRequirement>("string_argument");
    factory.AddVariant<IRequirement, ProbabilityRequirement>("probability");
    factory.AddVariant<IRequirement, PlatformRequirement>("platform");
    factory.AddVariant<IRequirement, AdEnableRequirement>("ad_enable");
    factory.AddVariant<IRequirement, PlayerCharacterRequirement>("player_character");
}

}  // namespace game
