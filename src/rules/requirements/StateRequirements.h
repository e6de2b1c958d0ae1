#pragma once

#include "rules/requirements/Requirement.h"

namespace game {

// Requirements on a character's states and effects.

/// The state is active. Throws for a character without it.
class StateRequirement : public Requirement {
 public:
    explicit StateRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _stateId;
};

/// The character has the state, active or not.
class ContainStateRequirement : public Requirement {
 public:
    explicit ContainStateRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _stateId;
};

/// An effect of this description runs on the character.
class EffectRequirement : public Requirement {
 public:
    explicit EffectRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _effect;
};

}  // namespace game
