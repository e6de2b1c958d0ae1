#pragma once

#include "location/model/events/ILocationEvent.h"

#include <memory>

namespace game {

class ILocationEventActionDescription;
class IRequirement;

class LocationEventDescription : public ILocationEventDescription {
 public:
    LocationEventDescription(const std::string& id, const NodePtr& node);
    ~LocationEventDescription() override;

    float Probability() const { return _probability; }
    const ILocationEventActionDescription& Action() const { return *_action; }

 private:
    float _probability;
    std::unique_ptr<const ILocationEventActionDescription> _action;
};

/// The "player_requirement" and "location_requirement" of an event.
class LocationEventRequirements {
 public:
    explicit LocationEventRequirements(const NodePtr& node);
    ~LocationEventRequirements();

    bool Check(const IEntity& player, const IEntity& location) const;

 private:
    std::unique_ptr<const IRequirement> _playerRequirement, _locationRequirement;
};

class SingleLocationEventDescription : public LocationEventDescription {
 public:
    SingleLocationEventDescription(const std::string& id, const NodePtr& node);
    /// Seconds after entering.
    double Delay() const { return _delay; }

 private:
    double _delay;
};

class SingleRequirementLocationEventDescription : public SingleLocationEventDescription {
 public:
    SingleRequirementLocationEventDescription(const std::string& id, const NodePtr& node)
        : SingleLocationEventDescription(id, node), Requirements(node) {}

    const LocationEventRequirements Requirements;
};

class PeriodLocationEventDescription : public LocationEventDescription {
 public:
    PeriodLocationEventDescription(const std::string& id, const NodePtr& node);
    /// In seconds.
    double Period() const { return _period; }

 private:
    double _period;
};

class PeriodRequirementLocationEventDescription : public PeriodLocationEventDescription {
 public:
    PeriodRequirementLocationEventDescription(const std::string& id, const NodePtr& node)
        : PeriodLocationEventDescription(id, node), Requirements(node) {}

    const LocationEventRequirements Requirements;
};

template <class D>
class LocationEvent : public ILocationEvent {
 public:
    explicit LocationEvent(const ILocationEventDescription& description)
        : _description(dynamic_cast<const D&>(description)) {}

    const ILocationEventDescription& Description() const override { return _description; }

 protected:
    virtual bool Check(const IEntity& player, const IEntity& location) const = 0;

    const D& _description;
    double _elapsedTime = 0;
};

/// Waits for its delay and then for `Check`, rolls once, and is over whether the roll passed or not.
class BaseSingleLocationEvent : public LocationEvent<SingleLocationEventDescription> {
 public:
    using LocationEvent::LocationEvent;
    void Update(IEntity& player, IEntity& location, double deltaTime) override;
    void Restart() override;

 private:
    bool _over = false;
};

/// Rolls once a period, at most once an update. A period is spent also when the roll or `Check` fails.
class BasePeriodLocationEvent : public LocationEvent<PeriodLocationEventDescription> {
 public:
    using LocationEvent::LocationEvent;
    void Update(IEntity& player, IEntity& location, double deltaTime) override;
    void Restart() override { _elapsedTime = 0; }
};

class SingleLocationEvent : public BaseSingleLocationEvent {
    using BaseSingleLocationEvent::BaseSingleLocationEvent;
    bool Check(const IEntity&, const IEntity&) const override { return true; }
};

class SingleRequirementLocationEvent : public BaseSingleLocationEvent {
    using BaseSingleLocationEvent::BaseSingleLocationEvent;
    bool Check(const IEntity& player, const IEntity& location) const override;
};

class PeriodLocationEvent : public BasePeriodLocationEvent {
    using BasePeriodLocationEvent::BasePeriodLocationEvent;
    bool Check(const IEntity&, const IEntity&) const override { return true; }
};

class PeriodRequirementLocationEvent : public BasePeriodLocationEvent {
    using BasePeriodLocationEvent::BasePeriodLocationEvent;
    bool Check(const IEntity& player, const IEntity& location) const override;
};

/// The type keys of events, their actions and spawn positions.
void RegisterLocationEvents(FactoryBuilder& factory);

}  // namespace game
