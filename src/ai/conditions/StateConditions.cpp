// Conditions on the state of the owner, the player and the location.

#include "ai/AiFactory.h"
#include "ai/AiQueries.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "design/GameContext.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

namespace game {
namespace {

// Also describes "var_equal" through an alias, so a field added here reaches both kinds.
struct VarNodeConditionDescription : BehaviourNodeConditionDescription {
    VarNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Key(Raw::GetString(node, "key", "")),
          Value(Raw::GetDouble(node, "value", 0)) {}
    const std::string Key;
    const double Value;
};

struct VarNodeCondition : BehaviourNodeCondition<VarNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // The threshold is inclusive: with a value of 3, a variable at 3 or 4 passes and one at 2
        // does not.
        return owner.Ai().GetVar(_description.Key) >= _description.Value;
    }
};

using VarEqualNodeConditionDescription = VarNodeConditionDescription;

struct VarEqualNodeCondition : BehaviourNodeCondition<VarEqualNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Compares doubles exactly, which suits whole-number counters and flags. A variable summed
        // from 0.1 and 0.2 would not equal 0.3.
        return owner.Ai().GetVar(_description.Key) == _description.Value;
    }
};

// Unlike the two kinds above, this one treats the variable as a moment in time, so whatever sets
// it must use the same clock as the player's `TimeNow`.
struct VarPeriodNodeConditionDescription : BehaviourNodeConditionDescription {
    VarPeriodNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Key(Raw::GetString(node, "key", "")),
          Period(Raw::GetDouble(node, "period", 0)) {}
    const std::string Key;
    const double Period;
};

/// The timestamp in the variable is less than "period" seconds old.
struct VarPeriodNodeCondition : BehaviourNodeCondition<VarPeriodNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel&, CharacterModel& owner) override {
        // The end is exclusive: with a stored time of 100 and a period of 30 it holds at 129 and
        // no longer at 130.
        return owner.Ai().GetVar(_description.Key) + _description.Period > player.TimeNow();
    }
};

// Holds the name under which the owner's AI knows a trigger, not a reference to a trigger in the
// location.
struct TriggerNodeConditionDescription : BehaviourNodeConditionDescription {
    TriggerNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Trigger(Raw::GetString(node, "trigger", "")) {}
    const std::string Trigger;
};

struct TriggerNodeCondition : BehaviourNodeCondition<TriggerNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel& location, CharacterModel& owner) override {
        // Works in two steps: the owner's AI turns the name into its trigger, then the location
        // tests that trigger. One description can thus lead to different triggers for different
        // owners.
        return location.CheckTrigger(owner.Ai().GetTrigger(_description.Trigger));
    }
};

struct StateNodeConditionDescription : BehaviourNodeConditionDescription {
    StateNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), State(Raw::GetId(node, "state", "states")) {}
    const std::string State;
};

struct StateNodeCondition : BehaviourNodeCondition<StateNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Asks whether the state is activated at the time of the call; nothing is cached between
        // checks.
        return owner.States().Values()[_description.State].Activated();
    }
};

// The id is read against `StatIds`, as in the "stat_max" description below, while the amount is a
// fixed number from the data and not a share of the maximum.
struct StatNodeConditionDescription : BehaviourNodeConditionDescription {
    StatNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Stat(Raw::GetId(node, "stat", StatIds)),
          Amount(Raw::GetFloat(node, "amount", 0)) {}
    const std::string Stat;
    const float Amount;
};

struct StatNodeCondition : BehaviourNodeCondition<StatNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Tests the current amount and includes the limit itself: with 25 in the data, a stat at
        // exactly 25 passes.
        return owner.Stats()[_description.Stat].Amount() >= _description.Amount;
    }
};

struct StatMaxNodeConditionDescription : BehaviourNodeConditionDescription {
    StatMaxNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Stat(Raw::GetId(node, "stat", StatIds)) {}
    const std::string Stat;
};

// Tells whether a stat is full, without a number in the data: the limit comes from the owner's own
// stat.
struct StatMaxNodeCondition : BehaviourNodeCondition<StatMaxNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Fetched as a `LimitedResource` because `Maximum` is needed as well as the amount, so the
        // stat named in the data must be of that type.
        auto& stat = owner.Stats().Get<LimitedResource>(_description.Stat);
        // An amount above the maximum also counts as full. Both numbers are read on each check, so
        // a stat at 100 of 100 stops being full if its maximum rises to 120.
        return stat.Amount() >= stat.Maximum();
    }
};

struct ItemNodeConditionDescription : BehaviourNodeConditionDescription {
    ItemNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Item(Raw::GetId(node, "item", "inventory_stacks")),
          Amount(Raw::GetInt(node, "amount", 0)) {}
    const std::string Item;
    const int Amount;
};

/// The owner wears or carries the item. "amount" is accepted but not tested.
struct ItemNodeCondition : BehaviourNodeCondition<ItemNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Only the presence of a stack matters here. The lookup also returns the inventories,
        // which the "use_item" tree node needs and this test ignores.
        return FindCarried(owner, _description.Item, 0).stack != nullptr;
    }
};

struct ToolConditionDescription : BehaviourNodeConditionDescription {
    ToolConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), ToolId(Raw::GetId(node, "tool", "inventory_stacks")) {}
    const std::string ToolId;
};

// Makes the same lookup as the "item" condition and differs in reading its id from "tool". A
// change to how carried things are found should keep the two in step.
struct ToolCondition : BehaviourNodeCondition<ToolConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        return FindCarried(owner, _description.ToolId, 0).stack != nullptr;
    }
};

struct AggressionNodeConditionDescription : BehaviourNodeConditionDescription {
    AggressionNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Amount(Raw::GetInt(node, "amount", 0)) {}
    const int Amount;
};

struct AggressionNodeCondition : BehaviourNodeCondition<AggressionNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Inclusive integer comparison, so an amount of 0 passes for an owner at level 0.
        return owner.AggressionLevel() >= _description.Amount;
    }
};

struct CharacterLiveTimeNodeConditionDescription : BehaviourNodeConditionDescription {
    CharacterLiveTimeNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Time(Raw::GetInt(node, "time", 0)) {}
    const int Time;
};

// Measures age from the owner's creation stamp, so entering or leaving a tree node does not
// restart it, in contrast to the "timer" condition.
struct CharacterLiveTimeNodeCondition : BehaviourNodeCondition<CharacterLiveTimeNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Strictly greater: created at 1000 with a time of 60, the owner fails at 1060 and passes
        // at 1061. The clock is the game context's, not the player's `TimeNow` that "var_period"
        // uses, and "time" must be in its units.
        return GameContext::Current().TsNow().Now() - owner.TsCreate() > _description.Time;
    }
};

struct LastHitAvatarNodeConditionDescription : BehaviourNodeConditionDescription {
    LastHitAvatarNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), AvatarId(Raw::TryGetId(node, "avatar", "avatars")) {}
    const std::string AvatarId;
};

struct LastHitAvatarNodeCondition : BehaviourNodeCondition<LastHitAvatarNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override {
        // Compares with the single id that the owner reports as its last, so an avatar that has
        // since been replaced there no longer matches.
        return owner.LastAvatarId() == _description.AvatarId;
    }
};

using NoActionsBehaviourNodeConditionDescription = BehaviourNodeConditionDescription;

// Makes the same test of the queue that the single-action tree nodes make before they queue
// anything, so a tree can use it to ask beforehand whether such a node would find the queue free.
struct NoActionsBehaviourNodeCondition : BehaviourNodeCondition<NoActionsBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel& owner) override { return owner.Actions().IsEmpty(); }
};

struct HomeAssaultCompleteNodeConditionDescription : BehaviourNodeConditionDescription {
    HomeAssaultCompleteNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          HomeAssault(Raw::GetId(node, "home_assault", "home_assaults")) {}
    const std::string HomeAssault;
};

/// The raid that spawned the owner is over: none is under way, or a later one.
struct HomeAssaultCompleteNodeCondition
    : BehaviourNodeCondition<HomeAssaultCompleteNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel&, CharacterModel& owner) override {
        // The description holds only the id. The raid's state and start time belong to the player,
        // so they are looked up through the player on each check.
        const auto& assault = PartOf<HomeAssaultModel>(&player.HomeAssaults(), _description.HomeAssault);
        // In any state but SPAWN the raid is over for every owner and the times are not compared.
        // In SPAWN, with a start at 800, an owner created at 500 comes from an earlier raid and
        // passes, while one created at 800 or 850 belongs to this raid and fails.
        return assault.State() != HomeAssaultModel::SPAWN || owner.TsCreate() < assault.StartTime();
    }
};

// Also describes "location_requirement" through an alias: the JSON is the same, and the condition
// class decides which model is tested.
struct PlayerRequirementBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    PlayerRequirementBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Requirement(BuildRule<IRequirement>(node, "requirement")) {}
    // Built once with the description and owned by it; the conditions only call it, so they keep
    // no rule state of their own.
    const std::unique_ptr<const IRequirement> Requirement;
};

struct PlayerRequirementBehaviourNodeCondition
    : BehaviourNodeCondition<PlayerRequirementBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel&, CharacterModel&) override {
        // The player is the model that the rule starts from, and the owner plays no part in the
        // answer.
        return _description.Requirement->Check(&player);
    }
};

using LocationRequirementBehaviourNodeConditionDescription =
    PlayerRequirementBehaviourNodeConditionDescription;

struct LocationRequirementBehaviourNodeCondition
    : BehaviourNodeCondition<LocationRequirementBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel& location, CharacterModel&) override {
        // Hands the location to the same kind of rule, so a requirement used here has to make
        // sense for a location and not for a player.
        return _description.Requirement->Check(&location);
    }
};

}  // namespace

// Ties each kind name to its class. Some kinds share a description type, such as "var" with
// "var_equal" and "player_requirement" with "location_requirement", so the class given here is
// what sets them apart.
void RegisterStateConditions(FactoryBuilder& factory) {
    AddKind<VarNodeCondition>(factory, "var");
    AddKind<VarEqualNodeCondition>(factory, "var_equal");
    AddKind<VarPeriodNodeCondition>(factory, "var_period");
    AddKind<TriggerNodeCondition>(factory, "trigger");
    AddKind<StateNodeCondition>(factory, "state");
    AddKind<StatNodeCondition>(factory, "stat");
    AddKind<StatMaxNodeCondition>(factory, "stat_max");
    AddKind<ItemNodeCondition>(factory, "item");
    AddKind<ToolCondition>(factory, "tool");
    AddKind<AggressionNodeCondition>(factory, "aggression");
    AddKind<CharacterLiveTimeNodeCondition>(factory, "character_live_time");
    AddKind<LastHitAvatarNodeCondition>(factory, "last_hit_avatar");
    AddKind<NoActionsBehaviourNodeCondition>(factory, "no_actions");
    AddKind<HomeAssaultCompleteNodeCondition>(factory, "home_assault_complete");
    AddKind<PlayerRequirementBehaviourNodeCondition>(factory, "player_requirement");
    AddKind<LocationRequirementBehaviourNodeCondition>(factory, "location_requirement");
}

}  // namespace game
