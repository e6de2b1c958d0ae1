#pragma once

#include "design/views/Texts.h"
#include "rules/amounts/Amount.h"
#include "rules/requirements/RequirementObserver.h"
#include "rules/rewards/Reward.h"

// Rule kinds that read or drive the global map, its events and the raids. Their entity is the player.

namespace game {

class GlobalMapDescription;
class GlobalMapLocationDescription;
class IGlobalMapEvent;

/// Seconds until a map event ends; negative after that.
class EventTimeAmount : public Amount {
 public:
    explicit EventTimeAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _event;
};

/// Seconds of travel from the player's map location to another one.
class MoveToLocationTimeAmount : public Amount {
 public:
    explicit MoveToLocationTimeAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    virtual float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const = 0;

    std::string _location;
};

class WalkToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const override;
};

class RunToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const override;
};

/// Falls back to the running speed without a current vehicle.
class RideToLocationTimeAmount : public MoveToLocationTimeAmount {
 public:
    using MoveToLocationTimeAmount::MoveToLocationTimeAmount;

 private:
    float GetSpeed(const IEntity& player, const GlobalMapDescription& map) const override;
};

/// The event is running or paused at this map location.
class GlobalMapEventRequirement : public Requirement {
 public:
    explicit GlobalMapEventRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    const std::string& Event() const { return _event; }
    const std::string& Location() const { return _location; }

 private:
    std::string _event, _location;
};

class GlobalMapEventRequirementObserver : public RequirementObserver<GlobalMapEventRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override;
    void Detach() override;

 private:
    bool IsObserved(const GlobalMapLocationDescription* location) const;
    void OnStarted(IGlobalMapEvent&, const GlobalMapLocationDescription* location, double);
    void OnEnded(IGlobalMapEvent&, const GlobalMapLocationDescription* location);

    Handle<IGlobalMapEvent> _event;
};

/// Tries to spawn an event of each group, then starts the raids that are due. Nothing else starts either.
class GlobalMapEventReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

/// The raiders have arrived and have not been spawned yet.
class HomeAssaultAssaultRequirement : public Requirement {
 public:
    explicit HomeAssaultAssaultRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _homeAssault;
};

/// Marks the raiders as spawned.
class HomeAssaultSpawnReward : public Reward {
 public:
    explicit HomeAssaultSpawnReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _homeAssault;
};

/// Deactivates the raid.
class HomeAssaultDeactiveReward : public Reward {
 public:
    explicit HomeAssaultDeactiveReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _homeAssault;
};

/// Reports the outcome of a raid to analytics. Works on any entity.
class HomeAssaultAnalyticsResultReward : public Reward {
 public:
    explicit HomeAssaultAnalyticsResultReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _result;
};

}  // namespace game
