#include "rules/requirements/ResourceRequirements.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "rules/IAmount.h"
#include "rules/IResourceCollection.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"

namespace game {
namespace {

IResourceCollection& Stats(const IEntity* entity) { return PartOf<IResourceCollection>(entity, "stats"); }
IResourceCollection& Resources(const IEntity* entity) {
    return PartOf<IResourceCollection>(entity, "resources");
}

}  // namespace

StatRequirement::StatRequirement(const NodePtr& node)
    : Requirement(node),
      _stat(Raw::GetId(node, "resource", StatIds)),
      _amount(BuildRule<IAmount>(node, "amount")) {}
StatRequirement::~StatRequirement() = default;

bool StatRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    const double amount = GetResource(entity).Amount();
    return amount >= _amount->Generate(entity, arguments);
}

IResource& StatRequirement::GetResource(const IEntity* entity) const { return Stats(entity)[_stat]; }

StatMaxRequirement::StatMaxRequirement(const NodePtr& node)
    : Requirement(node), _stat(Raw::GetId(node, "stat", StatIds)) {}

bool StatMaxRequirement::Check(const IEntity* entity, const IArguments*) const {
    auto& stat = Stats(entity).Get<LimitedResource>(_stat);
    return stat.Amount() >= stat.Maximum();
}

CharacaterStatsRequirement::CharacaterStatsRequirement(const NodePtr& node)
    : Requirement(node),
      _stat(Raw::GetId(node, "stat", StatIds)),
      _amount(Raw::GetDouble(node, "amount", 0)) {}

bool CharacaterStatsRequirement::Check(const IEntity* entity, const IArguments*) const {
    return Stats(entity)[_stat].Amount() >= _amount;
}

ResourceRequirement::ResourceRequirement(const NodePtr& node)
    : Requirement(node),
      _resource(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetFloat(node, "amount", 0)) {}

bool ResourceRequirement::Check(const IEntity* entity, const IArguments*) const {
    return GetResource(entity).Amount() >= static_cast<double>(_amount);
}

IResource& ResourceRequirement::GetResource(const IEntity* entity) const {
    return Resources(entity)[_resource];
}

CooldownResourceRequirement::CooldownResourceRequirement(const NodePtr& node)
    : Requirement(node), _resource(Raw::GetId(node, "resource", ResourceIds)) {}

bool CooldownResourceRequirement::Check(const IEntity* entity, const IArguments*) const {
    return Resources(entity)[_resource].Amount() < GameContext::Current().TsNow().Now();
}

ExpiringResourceRequirement::ExpiringResourceRequirement(const NodePtr& node)
    : Requirement(node),
      _resource(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)),
      _maxAmount(Raw::GetInt(node, "max_amount", 0)) {}

bool ExpiringResourceRequirement::Check(const IEntity* entity, const IArguments*) const {
    const int64_t used = TruncateToInt(GetExpiringResource(entity).Amount());
    return _maxAmount - used >= _amount;
}

ExpiringResource& ExpiringResourceRequirement::GetExpiringResource(const IEntity* entity) const {
    return Resources(entity).Get<ExpiringResource>(_resource);
}

TransportResourceRequirement::TransportResourceRequirement(const NodePtr& node)
    : Requirement(node),
      _resource(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetDouble(node, "amount", 0)) {}

bool TransportResourceRequirement::Check(const IEntity* entity, const IArguments*) const {
    return Resources(entity)[_resource].Amount() >= _amount;
}

LevelRequirement::LevelRequirement(const NodePtr& node)
    : Requirement(node), _level(Raw::GetInt(node, "level", 0)) {}

bool LevelRequirement::Check(const IEntity* entity, const IArguments*) const {
    return GetExperienceResource(entity).CurrentLevelIndex() + 1 >= _level;
}

ExperienceResource& LevelRequirement::GetExperienceResource(const IEntity* entity) const {
    return Resources(entity).Get<ExperienceResource>("experience");
}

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
