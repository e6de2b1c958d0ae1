#include "rules/rewards/ResourceRewards.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "rules/IAmount.h"
#include "rules/IResourceCollection.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

IResourceCollection& Resources(const IEntity* entity) {
    return PartOf<IResourceCollection>(entity, "resources");
}

void Add(IResource& resource, double amount) { resource.SetAmount(resource.Amount() + amount); }

}  // namespace

StaticResourceReward::StaticResourceReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> StaticResourceReward::Award(IEntity* entity, const IArguments*) const {
    Add(Resources(entity)[_resourceId], _amount);
    return std::make_unique<StaticResourceRewardResult>(Type(), _resourceId, _amount);
}

StaticResourceAmountReward::StaticResourceAmountReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(BuildRule<IAmount>(node, "amount")) {}
StaticResourceAmountReward::~StaticResourceAmountReward() = default;

std::unique_ptr<IRewardResult> StaticResourceAmountReward::Award(IEntity* entity,
                                                                 const IArguments* arguments) const {
    IResource& resource = Resources(entity)[_resourceId];
    Add(resource, _amount->Generate(entity, arguments));
    return Nothing();
}

StaticResourceSetReward::StaticResourceSetReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> StaticResourceSetReward::Award(IEntity* entity, const IArguments*) const {
    Resources(entity)[_resourceId].SetAmount(_amount);
    return std::make_unique<StaticResourceRewardResult>(Type(), _resourceId, _amount);
}

ClearCounterStaticResourceReward::ClearCounterStaticResourceReward(const NodePtr& node)
    : Reward(node), _resourceId(Raw::GetId(node, "resource", ResourceIds)) {}

std::unique_ptr<IRewardResult> ClearCounterStaticResourceReward::Award(IEntity* entity,
                                                                       const IArguments*) const {
    Resources(entity)[_resourceId].SetAmount(0);
    return Nothing();
}

CooldownStaticResourceReward::CooldownStaticResourceReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _period(Raw::GetDouble(node, "period", 0)) {}

std::unique_ptr<IRewardResult> CooldownStaticResourceReward::Award(IEntity* entity, const IArguments*) const {
    Resources(entity)[_resourceId].SetAmount(GameContext::Current().TsNow().Now() + _period);
    return Nothing();
}

TransportResourceReward::TransportResourceReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> TransportResourceReward::Award(IEntity* entity, const IArguments*) const {
    Add(Resources(entity)[_resourceId], _amount);
    return Nothing();
}

StatReward::StatReward(const NodePtr& node)
    : Reward(node),
      _stat(Raw::GetId(node, "resource", StatIds)),
      _amount(BuildRule<IAmount>(node, "amount")) {}
StatReward::~StatReward() = default;

std::unique_ptr<IRewardResult> StatReward::Award(IEntity* entity, const IArguments* arguments) const {
    IResource& stat = PartOf<IResourceCollection>(entity, "stats")[_stat];
    const double change = _amount->Generate(entity, arguments);
    stat.SetAmount(std::max(stat.Amount() + change, 0.0));
    return Nothing();
}

ExperienceReward::ExperienceReward(const NodePtr& node)
    : Reward(node), _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> ExperienceReward::Award(IEntity* entity, const IArguments* arguments) const {
    auto& experience = Resources(entity).Get<ExperienceResource>("experience");
    const int level = experience.CurrentLevelIndex();
    const auto gain =
        static_cast<float>(std::floor(_amount * experience.Modifier().Generate(entity, arguments)));
    Add(experience, gain);
    const int newLevel = experience.RecountLevelIndex();
    if (newLevel != level) experience.LevelUp(*entity, newLevel);
    return Nothing();
}

std::unique_ptr<IRewardResult> FullEnergyReward::Award(IEntity* entity, const IArguments*) const {
    auto& energy = Resources(entity).Get<RecoveryResource>("energy");
    energy.SetAmount(energy.MaxAmount());
    return Nothing();
}

std::unique_ptr<IRewardResult> FullHealthReward::Award(IEntity* entity, const IArguments*) const {
    const IEntity& character = PartOf<IEntity>(entity, "character");
    auto& health = PartOf<IResourceCollection>(&character, "stats").Get<LimitedResource>("health");
    health.SetAmount(health.Maximum());
    return Nothing();
}

void RegisterResourceRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, StaticResourceReward>("static_resource");
    factory.AddVariant<IReward, StaticResourceReward>("resource");
    factory.AddVariant<IReward, StaticResourceReward>("expiring_resource");
    factory.AddVariant<IReward, StaticResourceAmountReward>("static_resource_amount");
    factory.AddVariant<IReward, StaticResourceSetReward>("resource_set");
    factory.AddVariant<IReward, ClearCounterStaticResourceReward>("clear_counter_static_resource");
    factory.AddVariant<IReward, CooldownStaticResourceReward>("cooldown_static_resource");
    factory.AddVariant<IReward, TransportResourceReward>("transport_resource");
    factory.AddVariant<IReward, TransportResourceClearReward>("transport_resource_clear");
    factory.AddVariant<IReward, StatReward>("stat");
    factory.AddVariant<IReward, ExperienceReward>("experience");
    factory.AddVariant<IReward, FullEnergyReward>("full_energy");
    factory.AddVariant<IReward, FullHealthReward>("full_health");
}

}  // namespace game
