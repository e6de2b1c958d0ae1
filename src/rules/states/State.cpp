/*
 * Implements the kinds of state and their descriptions. Activate and Deactivate take the same
 * path: Check may veto, a hook applies the side effect of the kind, then Switch stores the flag
 * and raises Changed. A kind overrides the private virtuals to take part in this path. The
 * description and the state of a kind are registered under the same key, and a state casts its
 * description to the class it expects.
 */
#include "rules/states/State.h"

#include "design/Factory.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

class StateDescription : public IStateDescription {
 public:
    using IStateDescription::IStateDescription;
};

class SimpleState : public State {
 public:
    using State::State;
};

class RequirementStateDescription : public StateDescription {
 public:
    RequirementStateDescription(const std::string& id, const NodePtr& node)
        : StateDescription(id, node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}

    const IRequirement& Requirement() const { return *_requirement; }

 private:
    // Owned here and only referenced by the states, so a description must outlive the states built
    // from it.
    std::unique_ptr<const IRequirement> _requirement;
};

class InBushNotVisibleStateDescription : public RequirementStateDescription {
 public:
    using RequirementStateDescription::RequirementStateDescription;
};

class InBushNotVisibleState : public RequirementState {
 public:
    using RequirementState::RequirementState;
};

class StealthStateDescription : public RequirementStateDescription {
 public:
    // OnDeactivate divides by the modifier, so a zero could not be undone: the speed would be lost
    // in the multiplication.
    StealthStateDescription(const std::string& id, const NodePtr& node)
        : RequirementStateDescription(id, node),
          _moveSpeedModifier(
              AboveZero("move_speed_modifier", RawNodeExtension::GetFloat(node, "move_speed_modifier", 0))) {}

    float MoveSpeedModifier() const { return _moveSpeedModifier; }

 private:
    float _moveSpeedModifier;
};

}  // namespace

// The saved flag goes straight into the field, without Check, the hooks or Changed.
State::State(IEntity&, const IStateDescription& description, const NodePtr& save)
    : _description(description),
      _activated(_node, "activated", RawNodeExtension::GetBool(save, "activated", false)) {}

// Does not test whether the state is already active; States does so before it calls. A repeated
// direct call would run the hook again, taking a speed of 4 with modifier 0.5 to 2 and then to 1.
void State::Activate(IEntity& entity) {
    if (!Check(entity)) return;
    // Runs before the switch, so that listeners of Changed already find the side effect in place.
    OnActivate();
    Switch(true);
}

void State::Deactivate(IEntity& entity) {
    if (!Check(entity)) return;
    OnDeactivate();
    Switch(false);
}

void State::Switch(bool activated) {
    _activated = activated;
    Changed.Raise(*this);
}

// The cast throws std::bad_cast when the description is of a kind without a requirement.
RequirementState::RequirementState(IEntity& entity, const IStateDescription& description, const NodePtr& save)
    : State(entity, description, save),
      _requirement(dynamic_cast<const RequirementStateDescription&>(description).Requirement()) {}

bool RequirementState::Check(const IEntity& entity) const { return _requirement.Check(&entity); }

StealthState::StealthState(IEntity& entity, const IStateDescription& description, const NodePtr& save)
    : RequirementState(entity, description, save),
      _modifier(dynamic_cast<const StealthStateDescription&>(description).MoveSpeedModifier()),
      _moveSpeed(PartOf<ResourceCollection>(&entity, "stats")["move_speed"]) {}

void StealthState::OnActivate() { _moveSpeed.SetAmount(_moveSpeed.Amount() * _modifier); }

// Undoes only the factor, so a change made to the speed meanwhile survives: 4 becomes 2 with
// modifier 0.5, a raise to 3 then ends as 6.
void StealthState::OnDeactivate() { _moveSpeed.SetAmount(_moveSpeed.Amount() / _modifier); }

void RegisterState(FactoryBuilder& factory) {
    factory.AddVariant<IStateDescription, StateDescription>("simple");
    factory.AddVariant<IState, SimpleState>("simple");
    factory.AddVariant<IStateDescription, StealthStateDescription>("stealth");
    factory.AddVariant<IState, StealthState>("stealth");
    factory.AddVariant<IStateDescription, InBushNotVisibleStateDescription>("in_bush_not_visible");
    factory.AddVariant<IState, InBushNotVisibleState>("in_bush_not_visible");
}

}  // namespace game
