#pragma once

#include "rules/requirements/Requirement.h"

#include <cstdint>

namespace game {

class ExperienceResource;
class ExpiringResource;
class IAmount;
class IResource;

// Requirements on an entity's resources: the "stats" of a character, the "resources" of the player or of a
// vehicle.

/// A stat reaches an amount. Design data names the stat under "resource" here and under "stat" elsewhere.
class StatRequirement : public Requirement {
 public:
    explicit StatRequirement(const NodePtr& node);
    ~StatRequirement() override;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    IResource& GetResource(const IEntity* entity) const;

 private:
    std::string _stat;
    std::unique_ptr<const IAmount> _amount;
};

/// A stat is full.
class StatMaxRequirement : public Requirement {
 public:
    explicit StatMaxRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _stat;
};

class CharacaterStatsRequirement : public Requirement {
 public:
    explicit CharacaterStatsRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _stat;
    double _amount;
};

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

/// A cooldown is over; its resource holds the server time of its end.
class CooldownResourceRequirement : public Requirement {
 public:
    explicit CooldownResourceRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _resource;
};

/// At least "amount" of the "max_amount" uses per period are left.
class ExpiringResourceRequirement : public Requirement {
 public:
    explicit ExpiringResourceRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    ExpiringResource& GetExpiringResource(const IEntity* entity) const;

 private:
    std::string _resource;
    int64_t _amount, _maxAmount;
};

class TransportResourceRequirement : public Requirement {
 public:
    explicit TransportResourceRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _resource;
    double _amount;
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
