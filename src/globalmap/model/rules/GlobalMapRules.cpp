/*
 * Lets design data ask about the player's map and change it, through amounts, requirements, an
 * observer and rewards. A rule keeps just the ids or text read from its node at construction and
 * looks up the live movement, event or raid when it is evaluated, so the rule object itself holds
 * no player state. The observer is the exception: it holds on to the event after Attach and turns
 * the event's signals into completed or incompleted calls. RegisterGlobalMapRules ties the
 * concrete classes to the names that design uses.
 */
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/views/Texts.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "rules/amounts/Amount.h"
#include "rules/requirements/RequirementObserver.h"
#include "rules/rewards/Reward.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"

namespace game {

// Rules that read or drive the global map, its events and the raids. Their entity is the player.
namespace {

// Takes a const player yet returns a mutable part, so the const Generate and Check methods and the
// rewards that change the map can share one lookup. Callers use the reference directly and make no
// test for a missing part.
GlobalMapMovement& MovementOf(const IEntity* player) {
    return PartOf<GlobalMapMovement>(player, "global_map");
}

HomeAssaultModels& RaidsOf(const IEntity* player) {
    return PartOf<HomeAssaultModels>(player, "home_assaults");
}

// Two lookups in a row: the player gives the raid table, and the table, treated as an entity
// itself, gives the raid with this id.
HomeAssaultModel& RaidOf(const IEntity* player, std::string_view id) {
    return PartOf<HomeAssaultModel>(&RaidsOf(player), id);
}

std::string ReadRaidId(const NodePtr& node) { return Raw::GetId(node, "home_assault", "home_assaults"); }

/// Seconds until a map event ends; negative after that.
class EventTimeAmount : public Amount {
 public:
    explicit EventTimeAmount(const NodePtr& node)
        : Amount(node), _event(Raw::GetId(node, "event", MapEventIds)) {}
    double Generate(const IEntity* entity, const IArguments*) const override {
        // End time minus the current game time, with no clamp at zero. An event that ends at 1000
        // gives 60 when the clock reads 940 and -10 when it reads 1010.
        return MovementOf(entity).Events()[_event].Ts() - GameContext::Current().TsNow().Now();
    }

 private:
    std::string _event;
};

/// Seconds of travel from the player's map location to another one.
class MoveToLocationTimeAmount : public Amount {
 public:
    explicit MoveToLocationTimeAmount(const NodePtr& node)
        : Amount(node), _location(Raw::GetId(node, "location", MapLocationIds)) {}
    double Generate(const IEntity* entity, const IArguments*) const override {
        // The start is the location the movement reports at the time of the call, so the same rule
        // gives another result once the player's location changes.
        const GlobalMapMovement& movement = MovementOf(entity);
        const GlobalMapDescription& map = movement.GlobalMapDescription();
        return movement.TimeBetweenLocations(movement.GlobalMapLocationDescription(),
                                             map.Locations()[_location], GetSpeed(*entity, map));
    }

 private:
    // The one step that differs between walking, running and riding. The player is passed as well
    // as the map because the riding speed depends on the player's vehicle.
    virtual float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const = 0;

    std::string _location;
};

class WalkToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity&, const GlobalMapDescription& map) const override { return map.MinSpeed(); }
};

class RunToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity&, const GlobalMapDescription& map) const override { return map.MaxSpeed(); }
};

/// Falls back to the running speed without a current vehicle.
class RideToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const override {
        const auto* vehicles = player.Get<TransportModels>("transport");
        // Two cases end in a null vehicle: a player without the transport part, and one whose
        // transport has no current vehicle. Both then use the map's maximum speed, the same as
        // running.
        const TransportModel* vehicle = vehicles ? vehicles->GetCurrent() : nullptr;
        return vehicle ? vehicle->Description().RideSpeed() : map.MaxSpeed();
    }
};

/// The event is running or paused at this map location.
class GlobalMapEventRequirement : public Requirement {
 public:
    explicit GlobalMapEventRequirement(const NodePtr& node)
        : Requirement(node),
          _event(Raw::GetId(node, "event", MapEventIds)),
          _location(Raw::GetId(node, "location", MapLocationIds)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        const GlobalMapMovement& movement = MovementOf(entity);
        const GlobalMapEvent& event = movement.Events()[_event];
        // Locations are compared by address, which works because both sides refer to description
        // objects and not to copies. An event with no location has a null pointer here and fails
        // the comparison, whatever its visibility.
        return event.MapLocation() == &movement.GlobalMapDescription().Locations()[_location] &&
               event.IsVisible();
    }

    const std::string& Event() const { return _event; }
    const std::string& Location() const { return _location; }

 private:
    std::string _event, _location;
};

class GlobalMapEventRequirementObserver : public RequirementObserver<GlobalMapEventRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    // Looks up the event by the requirement's id and listens to its start and end. Attach makes no
    // completed call for an event that is already running, so the present state has to come from
    // the requirement's Check.
    void Attach() override {
        _event = &MovementOf(&_player).Events()[_requirement.Event()];
        _event->Started.Add<&GlobalMapEventRequirementObserver::OnStarted>(this);
        _event->Ended.Add<&GlobalMapEventRequirementObserver::OnEnded>(this);
    }
    void Detach() override {
        // Without an earlier Attach there is no event to unsubscribe from, so Detach may be called
        // on an observer that was never attached.
        if (!_event) return;
        _event->Started.Remove<&GlobalMapEventRequirementObserver::OnStarted>(this);
        _event->Ended.Remove<&GlobalMapEventRequirementObserver::OnEnded>(this);
    }

 private:
    bool IsObserved(const GlobalMapLocationDescription* location) const {
        // The signals come from the event wherever it takes place, so those for other locations
        // are filtered out here. A null location counts as not observed.
        return location && location->Id() == _requirement.Location();
    }
    void OnStarted(GlobalMapEvent&, const GlobalMapLocationDescription* location, double) {
        if (IsObserved(location)) CallCompleted();
    }
    void OnEnded(GlobalMapEvent&, const GlobalMapLocationDescription* location) {
        // Uses the location passed with the signal and does not ask the event for its place, so
        // the answer does not depend on what the event still holds once it has ended.
        if (IsObserved(location)) CallIncompleted();
    }

    Handle<GlobalMapEvent> _event;
};

/// Tries to spawn an event of each group, then starts the raids that are due. Nothing else starts either.
class GlobalMapEventReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        MovementOf(entity).SpawnEventsBehaviour();
        RaidsOf(entity).Activate(*entity);
        return Nothing();
    }
};

/// The raiders have arrived and have not been spawned yet.
class HomeAssaultAssaultRequirement : public Requirement {
 public:
    explicit HomeAssaultAssaultRequirement(const NodePtr& node)
        : Requirement(node), _homeAssault(ReadRaidId(node)) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // Equality with one single state, so a raid in any other state fails, whether that state
        // comes before the arrival or after the spawn.
        return RaidOf(entity, _homeAssault).State() == HomeAssaultModel::ASSAULT;
    }

 private:
    std::string _homeAssault;
};

/// Marks the raiders as spawned.
class HomeAssaultSpawnReward : public Reward {
 public:
    explicit HomeAssaultSpawnReward(const NodePtr& node) : Reward(node), _homeAssault(ReadRaidId(node)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        // The raid's state is not tested here. Design that wants this only after the arrival has
        // to pair it with the "home_assault_assault" requirement.
        RaidOf(entity, _homeAssault).Spawn();
        return Nothing();
    }

 private:
    std::string _homeAssault;
};

/// Deactivates the raid.
class HomeAssaultDeactiveReward : public Reward {
 public:
    explicit HomeAssaultDeactiveReward(const NodePtr& node) : Reward(node), _homeAssault(ReadRaidId(node)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        RaidOf(entity, _homeAssault).Deactivate();
        return Nothing();
    }

 private:
    std::string _homeAssault;
};

/// Reports the outcome of a raid to analytics. Works on any entity.
class HomeAssaultAnalyticsResultReward : public Reward {
 public:
    explicit HomeAssaultAnalyticsResultReward(const NodePtr& node)
        : Reward(node), _result(Raw::GetString(node, "result", "")) {}
    std::unique_ptr<IRewardResult> Award(IEntity*, const IArguments*) const override {
        // The text from design is passed on as it stands. No raid is looked up, so nothing here
        // compares the reported result with the state of a raid.
        GameContext::Current().Analytics().HomeAssault(_result);
        return Nothing();
    }

 private:
    std::string _result;
};

}  // namespace

// The name "global_map_event" is used three times, for a requirement, its observer and a reward;
// the interface given as the first template argument tells them apart. MoveToLocationTimeAmount is
// left out because it is abstract. Design data refers to these strings, so renaming one means
// changing the data too.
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
