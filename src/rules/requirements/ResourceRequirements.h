#pragma once

#include "rules/requirements/Requirement.h"

#include <cstdint>

namespace game {

class ExperienceResource;
class IResource;

// Requirements on an entity's resources: the "stats" of a character, the "resources" of the player or of a
// vehicle.

class ResourceRequirement : public Requirement {
 public:
    explicit ResourceRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    const std::string& ResourceId() const { return _resource; }
    IResource& GetResource(const IEntity* entity) const;

 private:
    std::string _resource;
    float _amount;  // design data was balanced with thresholds of this precision
};

/// The player has reached a level, counted from 1 as the UI shows it.
class LevelRequirement : public Requirement {
 public:
    explicit LevelRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    int Level() const { return _level; }
    ExperienceResource& GetExperienceResource(const IEntity* entity) const;

 private:
    int _level;
};

}  // namespace game
