#include "rules/requirements/StateRequirements.h"

#include "design/Factory.h"
#include "rules/IEffects.h"
#include "rules/IStates.h"

#include <algorithm>

namespace game {

StateRequirement::StateRequirement(const NodePtr& node)
    : Requirement(node), _stateId(Raw::GetId(node, "state", "states")) {}

bool StateRequirement::Check(const IEntity* entity, const IArguments*) const {
    return PartOf<IStates>(entity, "states").Values()[_stateId].Activated();
}

ContainStateRequirement::ContainStateRequirement(const NodePtr& node)
    : Requirement(node), _stateId(Raw::GetId(node, "state", "states")) {}

bool ContainStateRequirement::Check(const IEntity* entity, const IArguments*) const {
    return PartOf<IStates>(entity, "states").Values().Contains(_stateId);
}

EffectRequirement::EffectRequirement(const NodePtr& node)
    : Requirement(node), _effect(Raw::GetId(node, "effect", "effects")) {}

bool EffectRequirement::Check(const IEntity* entity, const IArguments*) const {
    return std::ranges::any_of(PartOf<IEffects>(entity, "effects").EffectsData(),
                               [&](const auto& effect) { return effect->Description().Id() == _effect; });
}

void RegisterStateRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, StateRequirement>("state");
    factory.AddVariant<IRequirement, ContainStateRequirement>("contain_state");
    factory.AddVariant<IRequirement, EffectRequirement>("effect");
}

}  // namespace game
