#pragma once

#include "design/Saved.h"
#include "rules/IState.h"

namespace game {

class IResource;
class IRequirement;

/// Base of every kind: holds the flag and lets the kind veto a change.
class State : public IState {
 public:
    State(IEntity& entity, const IStateDescription& description, const NodePtr& save);

    const IStateDescription& Description() const override { return _description; }
    bool Activated() const override { return _activated; }
    void Activate(IEntity& entity) override;
    void Deactivate(IEntity& entity) override;
    /// {"activated"}
    const LiveNode& Node() const override { return _node; }

 private:
    /// Tested before activating and before deactivating.
    virtual bool Check(const IEntity&) const { return true; }
    virtual void OnActivate() {}
    virtual void OnDeactivate() {}
    void Switch(bool activated);

    const IStateDescription& _description;
    LiveNode _node{1};
    Saved<bool> _activated;
};

/// Cannot be activated or deactivated while its requirement fails.
class RequirementState : public State {
 public:
    RequirementState(IEntity& entity, const IStateDescription& description, const NodePtr& save);

 private:
    bool Check(const IEntity& entity) const final;

    const IRequirement& _requirement;
};

/// Multiplies the character's speed while it is active. Loading does not apply it again: the saved speed
/// already includes it.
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
