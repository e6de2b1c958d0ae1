#include "design/Factory.h"
#include "rules/effects/Effects.h"
#include "rules/requirements/Requirement.h"
#include "rules/states/States.h"

#include <algorithm>

namespace game {
namespace {

// Requirements on a character's states and effects.

/// The state is active. Throws for a character without it.
class StateRequirement : public Requirement {
 public:
    explicit StateRequirement(const NodePtr& node)
        : Requirement(node), _stateId(Raw::GetId(node, "state", "states")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return PartOf<States>(entity, "states").Values()[_stateId].Activated();
    }

 private:
    std::string _stateId;
};

/// The character has the state, active or not.
class ContainStateRequirement : public Requirement {
 public:
    explicit ContainStateRequirement(const NodePtr& node)
        : Requirement(node), _stateId(Raw::GetId(node, "state", "states")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return PartOf<States>(entity, "states").Values().Contains(_stateId);
    }

 private:
    std::string _stateId;
};

/// An effect of this description runs on the character.
class EffectRequirement : public Requirement {
 public:
    explicit EffectRequirement(const NodePtr& node)
        : Requirement(node), _effect(Raw::GetId(node, "effect", "effects")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return std::ranges::any_of(PartOf<Effects>(entity, "effects").EffectsData(),
                                   [&](const auto& effect) { return effect->Description().Id() == _effect; });
    }

 private:
    std::string _effect;
};

}  // namespace

void RegisterStateRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, StateRequirement>("state");
    factory.AddVariant<IRequirement, ContainStateRequirement>("contain_state");
    factory.AddVariant<IRequirement, EffectRequirement>("effect");
}

}  // namespace game
