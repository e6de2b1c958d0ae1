#pragma once

#include "rules/requirements/Requirement.h"

namespace game {

// Requirements on the triggers, loot objects and bushes of a location.

/// The player's character is near the first loot object of an id in the argument "location". It is an error
/// when the location has none.
class LootObjectRadiusDetectorWithPlayer : public Requirement {
 public:
    explicit LootObjectRadiusDetectorWithPlayer(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    float _radius;
    std::string _lootObjectId;
};

/// The entity is a location whose trigger is set.
class TriggerLocationRequirement : public Requirement {
 public:
    explicit TriggerLocationRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _triggerId;
};

/// In-bush requirement: the entity is a character that stands in a bush.
class InBushRequiremenet : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

/// The player's character stands in a bush, whatever the entity.
class PlayerInBushRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

/// The entity and the argument "owner" are characters that share a bush.
class EntityAndOwnerInBushRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

}  // namespace game
