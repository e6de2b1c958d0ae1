/*
 * Decides whether an entity's stats, resources or level meet a condition from design data.
 * Constructors read ids and numbers once; a Check then finds the "stats" or "resources" collection
 * of the entity it is given, looks the resource up by id and compares its current amount. No
 * result is kept, so one requirement can serve several entities. The resource and level kinds also
 * expose their lookup, which lets observers subscribe to the same object that Check reads.
 */
#include "rules/requirements/ResourceRequirements.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "rules/IAmount.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

// PartOf throws std::invalid_argument for a null entity and std::out_of_range for a missing part,
// so the checks below need no test of their own.
ResourceCollection& Stats(const IEntity* entity) { return PartOf<ResourceCollection>(entity, "stats"); }
ResourceCollection& Resources(const IEntity* entity) {
    return PartOf<ResourceCollection>(entity, "resources");
}

/// A stat reaches an amount. Design data names the stat under "resource" here and under "stat" elsewhere.
class StatRequirement : public Requirement {
 public:
    explicit StatRequirement(const NodePtr& node)
        : Requirement(node),
          _stat(Raw::GetId(node, "resource", StatIds)),
          _amount(BuildRule<IAmount>(node, "amount")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        const double amount = GetResource(entity).Amount();
        // The threshold is a rule here, not a number, so it is generated anew for each check with
        // the same entity and arguments.
        return amount >= _amount->Generate(entity, arguments);
    }
    IResource& GetResource(const IEntity* entity) const { return Stats(entity)[_stat]; }

 private:
    std::string _stat;
    std::unique_ptr<const IAmount> _amount;
};

/// A stat is full.
class StatMaxRequirement : public Requirement {
 public:
    explicit StatMaxRequirement(const NodePtr& node)
        : Requirement(node), _stat(Raw::GetId(node, "stat", StatIds)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // The typed lookup is needed because the maximum belongs to LimitedResource.
        auto& stat = Stats(entity).Get<LimitedResource>(_stat);
        // With a maximum of 100, 99 fails and 100 holds.
        return stat.Amount() >= stat.Maximum();
    }

 private:
    std::string _stat;
};

// A stat reaches a fixed number. Without "amount" the threshold is 0, but the stat must still
// exist, as an unknown id throws.
class CharacaterStatsRequirement : public Requirement {
 public:
    explicit CharacaterStatsRequirement(const NodePtr& node)
        : Requirement(node),
          _stat(Raw::GetId(node, "stat", StatIds)),
          _amount(Raw::GetDouble(node, "amount", 0)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return Stats(entity)[_stat].Amount() >= _amount;
    }

 private:
    std::string _stat;
    double _amount;
};

/// A cooldown is over; its resource holds the server time of its end.
class CooldownResourceRequirement : public Requirement {
 public:
    explicit CooldownResourceRequirement(const NodePtr& node)
        : Requirement(node), _resource(Raw::GetId(node, "resource", ResourceIds)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // The comparison is strict: a cooldown that ends at 1000 still runs at 1000 and is over
        // once the clock is past it.
        return Resources(entity)[_resource].Amount() < GameContext::Current().TsNow().Now();
    }

 private:
    std::string _resource;
};

/// At least "amount" of the "max_amount" uses per period are left.
class ExpiringResourceRequirement : public Requirement {
 public:
    explicit ExpiringResourceRequirement(const NodePtr& node)
        : Requirement(node),
          _resource(Raw::GetId(node, "resource", ResourceIds)),
          _amount(Raw::GetInt(node, "amount", 0)),
          _maxAmount(Raw::GetInt(node, "max_amount", 0)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // A fraction of a use does not count. With "max_amount" 3 and "amount" 1, a stored 2.9
        // counts as 2 used and leaves 1, which holds; a stored 3 leaves 0, which fails.
        const int64_t used = TruncateToInt(GetExpiringResource(entity).Amount());
        return _maxAmount - used >= _amount;
    }
    ExpiringResource& GetExpiringResource(const IEntity* entity) const {
        // Throws std::invalid_argument when the id names another kind of resource.
        return Resources(entity).Get<ExpiringResource>(_resource);
    }

 private:
    std::string _resource;
    int64_t _amount, _maxAmount;
};

// Compares like ResourceRequirement but keeps the threshold as a double, so an amount of 0.1 meets
// a threshold of 0.1 here and not there.
class TransportResourceRequirement : public Requirement {
 public:
    explicit TransportResourceRequirement(const NodePtr& node)
        : Requirement(node),
          _resource(Raw::GetId(node, "resource", ResourceIds)),
          _amount(Raw::GetDouble(node, "amount", 0)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return Resources(entity)[_resource].Amount() >= _amount;
    }

 private:
    std::string _resource;
    double _amount;
};

}  // namespace

ResourceRequirement::ResourceRequirement(const NodePtr& node)
    : Requirement(node),
      _resource(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetFloat(node, "amount", 0)) {}

bool ResourceRequirement::Check(const IEntity* entity, const IArguments*) const {
    // The float is widened, not rounded back: 0.1 becomes about 0.1000000015, so an amount of
    // exactly 0.1 fails. 0.5 is exact in both types and holds. Changing the type of the field
    // would shift such borderline results.
    return GetResource(entity).Amount() >= static_cast<double>(_amount);
}

IResource& ResourceRequirement::GetResource(const IEntity* entity) const {
    // Returns the live resource, because observers add their handlers to it.
    return Resources(entity)[_resource];
}

LevelRequirement::LevelRequirement(const NodePtr& node)
    : Requirement(node), _level(Raw::GetInt(node, "level", 0)) {}

bool LevelRequirement::Check(const IEntity* entity, const IArguments*) const {
    // The index counts from 0 and the level from 1: index 1 is level 2 and meets "level" 2 but not
    // 3.
    return GetExperienceResource(entity).CurrentLevelIndex() + 1 >= _level;
}

ExperienceResource& LevelRequirement::GetExperienceResource(const IEntity* entity) const {
    // The id is fixed, so the collection has to hold an ExperienceResource under this name.
    return Resources(entity).Get<ExperienceResource>("experience");
}

// The names are the "type" values of design data. RegisterRequirementObserver uses "resource" and
// "level" for the same two classes, so those must stay in step.
void RegisterResourceRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, StatRequirement>("stat");
    factory.AddVariant<IRequirement, StatMaxRequirement>("stat_max");
    factory.AddVariant<IRequirement, CharacaterStatsRequirement>("character_stats");
    factory.AddVariant<IRequirement, ResourceRequirement>("resource");
    factory.AddVariant<IRequirement, CooldownResourceRequirement>("cooldown_resource");
    factory.AddVariant<IRequirement, ExpiringResourceRequirement>("expiring_resource");
    factory.AddVariant<IRequirement, TransportResourceRequirement>("transport_resource");
    factory.AddVariant<IRequirement, LevelRequirement>("level");
}

}  // namespace game
