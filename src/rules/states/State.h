#pragma once

#include "design/Saved.h"
#include "rules/IState.h"

namespace game {

class IResource;
class IRequirement;

class StateDescription : public IStateDescription {
 public:
    using IStateDescription::IStateDescription;
};

/// Base of every kind: keeps the switch and asks the kind whether it may move.
class State : public IState {
 public:
    State(IEntity& entity, const IStateDescription& description, const NodePtr& save);

    const IStateDescription& Description() const override { return _description; }
    bool Activated() const override { return _activated; }
    void Activate(IEntity& entity) override;
    void Deactivate(IEntity& entity) override;
    /// {"activated"}
    NodePtr Serialize() const override { return _node; }

 private:
    /// Tested before activating and before deactivating.
    virtual bool Check(const IEntity&) const { return true; }
    virtual void OnActivate() {}
    virtual void OnDeactivate() {}
    void Switch(bool activated);

    const IStateDescription& _description;
    NodePtr _node = JsonNode::Make(1);
    Saved<bool> _activated;
};

class SimpleState : public State {
 public:
    using State::State;
};

class RequirementStateDescription : public StateDescription {
 public:
    RequirementStateDescription(const std::string& id, const NodePtr& node);
    ~RequirementStateDescription() override;

    const IRequirement& Requirement() const { return *_requirement; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

/// Stays as it is, on or off, while its requirement fails.
class RequirementState : public State {
 public:
    RequirementState(IEntity& entity, const IStateDescription& description, const NodePtr& save);

 private:
    bool Check(const IEntity& entity) const final;

    const IRequirement& _requirement;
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
    StealthStateDescription(const std::string& id, const NodePtr& node);

    float MoveSpeedModifier() const { return _moveSpeedModifier; }

 private:
    float _moveSpeedModifier;
};

/// Changes the speed of the character while it is on. A loaded state does not change it again: the saved
/// speed is the changed one.
class StealthState : public RequirementState {
 public:
    StealthState(IEntity& entity, const IStateDescription& description, const NodePtr& save);

 private:
    void OnActivate() override;
    void OnDeactivate() override;

    double _modifier;
    IResource& _moveSpeed;
};

}  // namespace game
