#include "globalmap/model/rules/GlobalMapRules.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"

namespace game {
namespace {

GlobalMapMovement& MovementOf(const IEntity* player) {
    return PartOf<GlobalMapMovement>(player, "global_map");
}

HomeAssaultModels& RaidsOf(const IEntity* player) {
    return PartOf<HomeAssaultModels>(player, "home_assaults");
}

HomeAssaultModel& RaidOf(const IEntity* player, std::string_view id) {
    return PartOf<HomeAssaultModel>(&RaidsOf(player), id);
}

std::string ReadRaidId(const NodePtr& node) { return Raw::GetId(node, "home_assault", "home_assaults"); }

}  // namespace

EventTimeAmount::EventTimeAmount(const NodePtr& node)
    : Amount(node), _event(Raw::GetId(node, "event", MapEventIds)) {}

double EventTimeAmount::Generate(const IEntity* entity, const IArguments*) const {
    return MovementOf(entity).Events()[_event].Ts() - GameContext::Current().TsNow().Now();
}

MoveToLocationTimeAmount::MoveToLocationTimeAmount(const NodePtr& node)
    : Amount(node), _location(Raw::GetId(node, "location", MapLocationIds)) {}

double MoveToLocationTimeAmount::Generate(const IEntity* entity, const IArguments*) const {
    const GlobalMapMovement& movement = MovementOf(entity);
    const GlobalMapDescription& map = movement.GlobalMapDescription();
    return movement.TimeBetweenLocations(movement.GlobalMapLocationDescription(), map.Locations()[_location],
                                         GetSpeed(*entity, map));
}

float WalkToLocationTimeAmount::GetSpeed(const IEntity&, const GlobalMapDescription& map) const {
    return map.MinSpeed();
}

float RunToLocationTimeAmount::GetSpeed(const IEntity&, const GlobalMapDescription& map) const {
    return map.MaxSpeed();
}

float RideToLocationTimeAmount::GetSpeed(const IEntity& player, const GlobalMapDescription& map) const {
    const auto* vehicles = player.Get<TransportModels>("transport");
    const TransportModel* vehicle = vehicles ? vehicles->GetCurrent() : nullptr;
    return vehicle ? vehicle->Description().RideSpeed() : map.MaxSpeed();
}

GlobalMapEventRequirement::GlobalMapEventRequirement(const NodePtr& node)
    : Requirement(node),
      _event(Raw::GetId(node, "event", MapEventIds)),
      _location(Raw::GetId(node, "location", MapLocationIds)) {}

bool GlobalMapEventRequirement::Check(const IEntity* entity, const IArguments*) const {
    const GlobalMapMovement& movement = MovementOf(entity);
    const IGlobalMapEvent& event = movement.Events()[_event];
    return event.MapLocation() == &movement.GlobalMapDescription().Locations()[_location] &&
           event.IsVisible();
}

void GlobalMapEventRequirementObserver::Attach() {
    _event = &MovementOf(&_player).Events()[_requirement.Event()];
    _event->Started.Add<&GlobalMapEventRequirementObserver::OnStarted>(this);
    _event->Ended.Add<&GlobalMapEventRequirementObserver::OnEnded>(this);
}

void GlobalMapEventRequirementObserver::Detach() {
    if (!_event) return;
    _event->Started.Remove<&GlobalMapEventRequirementObserver::OnStarted>(this);
    _event->Ended.Remove<&GlobalMapEventRequirementObserver::OnEnded>(this);
}

bool GlobalMapEventRequirementObserver::IsObserved(const GlobalMapLocationDescription* location) const {
    return location && location->Id() == _requirement.Location();
}

void GlobalMapEventRequirementObserver::OnStarted(IGlobalMapEvent&,
                                                  const GlobalMapLocationDescription* location, double) {
    if (IsObserved(location)) CallCompleted();
}

void GlobalMapEventRequirementObserver::OnEnded(IGlobalMapEvent&,
                                                const GlobalMapLocationDescription* location) {
    if (IsObserved(location)) CallIncompleted();
}

std::unique_ptr<IRewardResult> GlobalMapEventReward::Award(IEntity* entity, const IArguments*) const {
    MovementOf(entity).SpawnEventsBehaviour();
    RaidsOf(entity).Activate(*entity);
    return Nothing();
}

HomeAssaultAssaultRequirement::HomeAssaultAssaultRequirement(const NodePtr& node)
    : Requirement(node), _homeAssault(ReadRaidId(node)) {}

bool HomeAssaultAssaultRequirement::Check(const IEntity* entity, const IArguments*) const {
    return RaidOf(entity, _homeAssault).State() == HomeAssaultModel::ASSAULT;
}

HomeAssaultSpawnReward::HomeAssaultSpawnReward(const NodePtr& node)
    : Reward(node), _homeAssault(ReadRaidId(node)) {}

std::unique_ptr<IRewardResult> HomeAssaultSpawnReward::Award(IEntity* entity, const IArguments*) const {
    RaidOf(entity, _homeAssault).Spawn();
    return Nothing();
}

HomeAssaultDeactiveReward::HomeAssaultDeactiveReward(const NodePtr& node)
    : Reward(node), _homeAssault(ReadRaidId(node)) {}

std::unique_ptr<IRewardResult> HomeAssaultDeactiveReward::Award(IEntity* entity, const IArguments*) const {
    RaidOf(entity, _homeAssault).Deactivate();
    return Nothing();
}

HomeAssaultAnalyticsResultReward::HomeAssaultAnalyticsResultReward(const NodePtr& node)
    : Reward(node), _result(Raw::GetString(node, "result", "")) {}

std::unique_ptr<IRewardResult> HomeAssaultAnalyticsResultReward::Award(IEntity*, const IArguments*) const {
    GameContext::Current().Analytics().HomeAssault(_result);
    return Nothing();
}

void RegisterGlobalMapRules(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, EventTimeAmount>("event_time");
    factory.AddVariant<IAmount, WalkToLocationTimeAmount>("walk_to_location_time");
    factory.AddVariant<IAmount, RunToLocationTimeAmount>("run_to_location_time");
    factory.AddVariant<IAmount, RideToLocationTimeAmount>("ride_to_location_time");
    factory.AddVariant<IRequirement, GlobalMapEventRequirement>("global_map_event");
    factory.AddVariant<IRequirement, HomeAssaultAssaultRequirement>("home_assault_assault");
    factory.AddVariant<IRequirementObserver, GlobalMapEventRequirementObserver>("global_map_event");
    factory.AddVariant<IReward, GlobalMapEventReward>("global_map_event");
    factory.AddVariant<IReward, HomeAssaultSpawnReward>("home_assault_spawn");
    factory.AddVariant<IReward, HomeAssaultDeactiveReward>("home_assault_deactive");
    factory.AddVariant<IReward, HomeAssaultAnalyticsResultReward>("home_assault_analytics_result");
}

}  // namespace game
