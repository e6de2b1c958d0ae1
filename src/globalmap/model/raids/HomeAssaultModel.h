#pragma once

#include "design/Description.h"
#include "design/FloatRange.h"
#include "platform/base/Event.h"
#include "rules/Entity.h"

namespace game {

class IRequirement;

/// An entry of "home_assaults": one kind of raid on the player's home. Times are in seconds.
class HomeAssaultDescription : public TypedDescription {
 public:
    HomeAssaultDescription(const std::string& id, const NodePtr& node);
    ~HomeAssaultDescription() override;

    const IRequirement& Requirement() const { return *_requirement; }
    /// Minimum time from the start of one raid to the start of the next.
    int PeriodTime() const { return _periodTime; }
    /// Map locations the raiders may come from; never empty.
    const std::vector<std::string>& OutLocations() const { return _outLocations; }
    FloatRange WayTimeRange() const { return _wayTimeRange; }
    FloatRange AssaultTimeRange() const { return _assaultTimeRange; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    int _periodTime;
    std::vector<std::string> _outLocations;
    FloatRange _wayTimeRange, _assaultTimeRange;
};

/// A raid on the player's home, as a state machine on the server clock. The reward `home_assault_deactive`
/// ends it early, when the last raider is dead. Owned by HomeAssaultModels.
class HomeAssaultModel : public Entity, public ISerializableNode {
 public:
    // The states, by their saved numbers.
    static constexpr int DEACTIVE = 0;
    static constexpr int RUN = 1;      ///< the raiders are on their way
    static constexpr int ASSAULT = 2;  ///< they have arrived; the rules may spawn them in the home level
    static constexpr int SPAWN = 3;    ///< they have been spawned

    HomeAssaultModel(const HomeAssaultDescription& description, const NodePtr& save);

    const HomeAssaultDescription& Description() const { return _description; }
    int State() const { return _state; }
    /// Kept after the end: the period counts from it.
    double StartTime() const { return _startTime; }
    /// Empty while inactive.
    const std::string& OutLocationId() const { return _outLocationId; }
    double WayTime() const { return _wayTime; }
    /// Rolled when the raiders arrive.
    double AssaultTime() const { return _assaultTime; }
    // The sides to which the drawn road bends, +1 or -1.
    float SignA() const { return _signA; }
    float SignB() const { return _signB; }

    /// Whether a raid may start now.
    bool Check(const IEntity& player) const;
    void Activate();
    void Update();
    void Spawn();
    void Deactivate();
    NodePtr Serialize() const override;

    /// The raid started (state RUN).
    Event<> Runed;
    /// Not followed by Changed: the next load derives the state again if no save comes in between.
    Event<> Assaulted;
    Event<> Deactivated;
    Event<HomeAssaultModel&> Changed;

 private:
    const HomeAssaultDescription& _description;
    int _state;
    double _startTime;
    std::string _outLocationId;
    double _wayTime, _assaultTime;
    float _signA, _signB;
    NodePtr _dict = JsonNode::Make(7);
};

/// The player's "home_assaults": one raid per description, each a property under its id.
class HomeAssaultModels : public Entity, public ISerializableNode {
 public:
    HomeAssaultModels(const Descriptions<HomeAssaultDescription>& descriptions, const NodePtr& save);

    /// Starts every raid that may start.
    void Activate(const IEntity& player);
    void Update();
    /// Raiders have come to the player's home.
    bool IsUnderAttack() const;
    NodePtr Serialize() const override;

    Event<HomeAssaultModel&> Changed;

 private:
    void OnRaidChanged(HomeAssaultModel& raid) { Changed.Raise(raid); }

    std::vector<std::unique_ptr<HomeAssaultModel>> _raids;
};

}  // namespace game
