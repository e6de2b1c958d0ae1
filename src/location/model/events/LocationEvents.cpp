/*
 * Decides when the timed events of a location fire and then makes their action. Each kind pairs a
 * description, which holds the design values, with an event object, which holds the clock. Update
 * adds the passed time, compares it with the delay or period, and combines a random roll with the
 * virtual Check before it calls Make on the description's action. Single events fire at most once
 * until Restart, periodic ones go on. The variants with requirements differ from the plain ones
 * only in Check.
 */
#include "location/model/events/ILocationEvent.h"
#include "location/model/events/LocationEventActions.h"
#include "location/model/events/LocationSpawnPositions.h"
#include "platform/base/random/Random.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

#include <memory>

namespace game {
namespace {

class LocationEventDescription : public ILocationEventDescription {
 public:
    // Without a "probability" the event passes its roll whenever its time comes, since the default
    // is 1 and draws lie between 0 and 1.
    LocationEventDescription(const std::string& id, const NodePtr& node)
        : ILocationEventDescription(id, node),
          _probability(Raw::GetFloat(node, "probability", 1)),
          _action(BuildRule<ILocationEventActionDescription>(node, "action")) {}

    float Probability() const { return _probability; }
    const ILocationEventActionDescription& Action() const { return *_action; }

 private:
    float _probability;
    std::unique_ptr<const ILocationEventActionDescription> _action;
};

// Makes a new draw on each call, so callers must roll once per decision. With a probability of
// 0.3, a draw of 0.3 still passes and 0.31 does not.
bool Roll(const LocationEventDescription& event) {
    return Random::Shared().Float(0, 1) <= event.Probability();
}

/// The "player_requirement" and "location_requirement" of an event.
class LocationEventRequirements {
 public:
    explicit LocationEventRequirements(const NodePtr& node)
        : _playerRequirement(BuildRule<IRequirement>(node, "player_requirement")),
          _locationRequirement(BuildRule<IRequirement>(node, "location_requirement")) {}

    // Both must hold. The location is not checked when the player's requirement has already
    // failed.
    bool Check(const IEntity& player, const IEntity& location) const {
        return _playerRequirement->Check(&player) && _locationRequirement->Check(&location);
    }

 private:
    std::unique_ptr<const IRequirement> _playerRequirement, _locationRequirement;
};

class SingleLocationEventDescription : public LocationEventDescription {
 public:
    SingleLocationEventDescription(const std::string& id, const NodePtr& node)
        : LocationEventDescription(id, node), _delay(Raw::GetDouble(node, "delay", 0)) {}
    /// Seconds after entering.
    double Delay() const { return _delay; }

 private:
    double _delay;
};

class SingleRequirementLocationEventDescription : public SingleLocationEventDescription {
 public:
    SingleRequirementLocationEventDescription(const std::string& id, const NodePtr& node)
        : SingleLocationEventDescription(id, node), Requirements(node) {}

    // Public and const, because the event class reads it directly after casting its description to
    // this type.
    const LocationEventRequirements Requirements;
};

class PeriodLocationEventDescription : public LocationEventDescription {
 public:
    PeriodLocationEventDescription(const std::string& id, const NodePtr& node)
        : LocationEventDescription(id, node), _period(Raw::GetDouble(node, "period", 0)) {}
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

// D is the description type whose timing values the event reads. The cast in the constructor
// throws std::bad_cast when the description is of another kind. Only a reference is kept, so the
// description must outlive the event.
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
    void Update(IEntity& player, IEntity& location, double deltaTime) override {
        _elapsedTime += deltaTime;
        // The delay must be exceeded, not just reached: with a delay of 4 and updates of 2
        // seconds, the event is first considered at 6. While Check fails the method returns before
        // the roll, so the event stays pending and tries again on the next update.
        if (_over || _elapsedTime <= _description.Delay() || !Check(player, location)) return;
        _over = true;
        if (Roll(_description)) _description.Action().Make(player, location);
    }
    void Restart() override {
        _elapsedTime = 0;
        _over = false;
    }

 private:
    bool _over = false;
};

/// Rolls once a period, at most once an update. A period is spent also when the roll or `Check` fails.
class BasePeriodLocationEvent : public LocationEvent<PeriodLocationEventDescription> {
 public:
    using LocationEvent::LocationEvent;
    // The excess is kept, so the rhythm does not drift: with a period of 10 and 10.5 elapsed, 0.5
    // counts towards the next one. After a long update of 25 seconds it handles one period and
    // keeps 15, so the next update handles another. With a period of 0, each update with a
    // positive time step gets a roll.
    void Update(IEntity& player, IEntity& location, double deltaTime) override {
        _elapsedTime += deltaTime;
        if (_elapsedTime <= _description.Period()) return;
        _elapsedTime -= _description.Period();
        // The roll comes first here, so Check runs only after a passed roll. In the single event
        // the order is the other way round, because there a failed Check must not use up the only
        // roll.
        if (Roll(_description) && Check(player, location)) _description.Action().Make(player, location);
    }
    // Leftover time is dropped, so a full period has to pass again before the next roll.
    void Restart() override { _elapsedTime = 0; }
};

class SingleLocationEvent : public BaseSingleLocationEvent {
    using BaseSingleLocationEvent::BaseSingleLocationEvent;
    bool Check(const IEntity&, const IEntity&) const override { return true; }
};

class SingleRequirementLocationEvent : public BaseSingleLocationEvent {
    using BaseSingleLocationEvent::BaseSingleLocationEvent;
    bool Check(const IEntity& player, const IEntity& location) const override {
        // The base class keeps the description as the plain single type, which has no
        // requirements, so the cast recovers the full type. It is done at the check, not in the
        // constructor, so a plain description would throw only once the delay has passed.
        return dynamic_cast<const SingleRequirementLocationEventDescription&>(_description)
            .Requirements.Check(player, location);
    }
};

class PeriodLocationEvent : public BasePeriodLocationEvent {
    using BasePeriodLocationEvent::BasePeriodLocationEvent;
    bool Check(const IEntity&, const IEntity&) const override { return true; }
};

class PeriodRequirementLocationEvent : public BasePeriodLocationEvent {
    using BasePeriodLocationEvent::BasePeriodLocationEvent;
    bool Check(const IEntity& player, const IEntity& location) const override {
        // As with the single event, the description must be the variant with requirements;
        // otherwise this cast throws at the first check after a passed roll.
        return dynamic_cast<const PeriodRequirementLocationEventDescription&>(_description)
            .Requirements.Check(player, location);
    }
};

}  // namespace

// Both kinds advance their state before they make the action: one that throws halfway must not be made again
// on every tick.

void RegisterLocationEvents(FactoryBuilder& factory) {
    // Descriptions and events are registered in pairs under the same key. The pairs must stay
    // matched, since the event casts its description to the type it expects: a "period" event
    // given a single description would throw when it is built.
    factory.AddVariant<ILocationEventDescription, SingleLocationEventDescription>("single");
    factory.AddVariant<ILocationEvent, SingleLocationEvent>("single");
    factory.AddVariant<ILocationEventDescription, SingleRequirementLocationEventDescription>(
        "single_requirement");
    factory.AddVariant<ILocationEvent, SingleRequirementLocationEvent>("single_requirement");
    factory.AddVariant<ILocationEventDescription, PeriodLocationEventDescription>("period");
    factory.AddVariant<ILocationEvent, PeriodLocationEvent>("period");
    factory.AddVariant<ILocationEventDescription, PeriodRequirementLocationEventDescription>(
        "period_requirement");
    factory.AddVariant<ILocationEvent, PeriodRequirementLocationEvent>("period_requirement");
}

}  // namespace game
