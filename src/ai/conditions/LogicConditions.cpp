// Conditions that look at no model: constants, combinations, the timer and chance.

#include "ai/AiFactory.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/random/Random.h"

#include <algorithm>

namespace game {
namespace {

using ConditionDescription = IBehaviourNodeConditionDescription;

// Runs the typed description builder inside AtPlace, with `place` naming the child's position in
// the parent's JSON, for example "condition" or "conditions[1]". The caller owns the returned
// description.
std::unique_ptr<const ConditionDescription> BuildChild(std::string_view place, const NodePtr& node) {
    return AtPlace(place, [&] { return Description::BuildTypedDescription<ConditionDescription>("", node); });
}

using TrueBehaviourNodeConditionDescription = BehaviourNodeConditionDescription;
using FalseBehaviourNodeConditionDescription = BehaviourNodeConditionDescription;

// Uses the plain base description, as the false kind does: the two aliases name one type, so only
// `Check` tells the kinds apart.
struct TrueBehaviourNodeCondition : BehaviourNodeCondition<TrueBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel&) override { return true; }
};

struct FalseBehaviourNodeCondition : BehaviourNodeCondition<FalseBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel&) override { return false; }
};

// Serves both "and" and "or" through the aliases below; how the children are combined is decided
// in the condition classes, not here.
struct CompositeBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    CompositeBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node) {
        // List order is kept from here through to `Check`, so it is also the order in which the
        // children are tested.
        for (const NodePtr& child : Raw::GetNodeList(node, "conditions")) {
            // The size is read before the push, so it equals the index of the child being built:
            // the first is "conditions[0]", the third "conditions[2]".
            Conditions.push_back(BuildChild("conditions[" + std::to_string(Conditions.size()) + "]", child));
        }
    }
    std::vector<std::unique_ptr<const ConditionDescription>> Conditions;
};

using AndBehaviourNodeConditionDescription = CompositeBehaviourNodeConditionDescription;
using OrBehaviourNodeConditionDescription = CompositeBehaviourNodeConditionDescription;

/// `Init` and `Update` reach every child, so timers run even where `Check` short-circuits.
template <class T>
class CompositeBehaviourNodeCondition : public BehaviourNodeCondition<T> {
 public:
    // Makes a separate instance of each child for this composite, so state such as a timer's
    // elapsed time is not shared with another composite built from the same description. `this->`
    // is needed because the base class depends on T.
    explicit CompositeBehaviourNodeCondition(const ConditionDescription& description)
        : BehaviourNodeCondition<T>(description) {
        _conditions.reserve(this->_description.Conditions.size());
        for (const auto& child : this->_description.Conditions) {
            _conditions.push_back(Instantiate<IBehaviourNodeCondition>(*child));
        }
    }

    // Passes entry down the whole subtree; a nested timer draws its new duration only because this
    // call reaches it.
    void Init() override {
        for (const auto& child : _conditions) child->Init();
    }
    void Update(double dt, Player& player, LocationModel& location, CharacterModel& owner) override {
        for (const auto& child : _conditions) child->Update(dt, player, location, owner);
    }

 protected:
    std::vector<std::unique_ptr<IBehaviourNodeCondition>> _conditions;
};

struct AndBehaviourNodeCondition : CompositeBehaviourNodeCondition<AndBehaviourNodeConditionDescription> {
    using CompositeBehaviourNodeCondition::CompositeBehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        // Stops at the first child that fails, and an empty list gives true. With children true,
        // false and probability, the third is not asked, so it draws no random number.
        return std::ranges::all_of(_conditions, [&](auto& it) { return it->Check(player, location, owner); });
    }
};

struct OrBehaviourNodeCondition : CompositeBehaviourNodeCondition<OrBehaviourNodeConditionDescription> {
    using CompositeBehaviourNodeCondition::CompositeBehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        // Stops at the first child that holds, and an empty list gives false, the opposite of
        // "and".
        return std::ranges::any_of(_conditions, [&](auto& it) { return it->Check(player, location, owner); });
    }
};

/// Forwards to the private instance that its description's `InstantiateChild` makes.
template <class T>
class WrappedCondition : public BehaviourNodeCondition<T> {
 public:
    // The base has to be constructed first, because the child is made through its `_description`.
    // T needs no common interface, only an `InstantiateChild` method that returns an owned
    // condition.
    explicit WrappedCondition(const ConditionDescription& description)
        : BehaviourNodeCondition<T>(description), _condition(this->_description.InstantiateChild()) {}

    void Init() override { _condition->Init(); }
    void Update(double dt, Player& player, LocationModel& location, CharacterModel& owner) override {
        _condition->Update(dt, player, location, owner);
    }
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        return _condition->Check(player, location, owner);
    }

 private:
    const std::unique_ptr<IBehaviourNodeCondition> _condition;
};

struct NotBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    NotBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Condition(BuildChild("condition", Raw::GetNode(node, "condition"))) {}
    auto InstantiateChild() const { return Instantiate<IBehaviourNodeCondition>(*Condition); }
    const std::unique_ptr<const ConditionDescription> Condition;
};

// Only `Check` is inverted; `Init` and `Update` are inherited and reach the child unchanged. A
// negated timer therefore holds from entry until its duration is reached, then stops holding.
struct NotBehaviourNodeCondition : WrappedCondition<NotBehaviourNodeConditionDescription> {
    using WrappedCondition::WrappedCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The qualified name selects the forwarding version in the base; an unqualified `Check`
        // would call this method again without end.
        return !WrappedCondition::Check(player, location, owner);
    }
};

// Keeps only the id of a shared condition. The entry itself is looked up when a condition is
// instantiated, not when this description is read.
struct ExternalNodeConditionDescription : BehaviourNodeConditionDescription {
    ExternalNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Condition(Raw::GetId(node, "condition", "behaviour_tree_conditions")) {}
    // Each wrapper gets an instance of its own, so two nodes that name the same shared timer still
    // count their time separately.
    auto InstantiateChild() const {
        const auto& shared = GameContext::Current().Design().BehaviourTreeConditions()[Condition];
        // Names the collection and the id as the place, because the description being instantiated
        // belongs to the shared entry and not to the node that refers to it.
        return AtPlace("behaviour_tree_conditions", Condition, [&] {
            return Instantiate<IBehaviourNodeCondition>(shared.BehaviourNodeConditionDescription());
        });
    }
    const std::string Condition;
};

using ExternalNodeCondition = WrappedCondition<ExternalNodeConditionDescription>;

struct TimerBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    TimerBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), TimeRange(Raw::GetFloatList(node, "time_range")) {
        // Guarantees that indices 0 and 1 exist when `Init` reads them. Entries after the second
        // are accepted and not used.
        if (TimeRange.size() < 2) throw JsonError("\"time_range\" needs a minimum and a maximum");
    }
    const std::vector<float> TimeRange;
};

/// The time spent in the node has reached a duration drawn on entry.
class TimerBehaviourNodeCondition : public BehaviourNodeCondition<TimerBehaviourNodeConditionDescription> {
 public:
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Has to run on each entry: it clears the time left from the last visit and fixes a new
    // target. Before the first call both fields are 0, so `Check` would hold at once.
    void Init() override {
        _elapsedTime = 0;
        _targetTime = Random::Shared().Float(_description.TimeRange[0], _description.TimeRange[1]);
    }
    // Only this method moves the time on, so calling `Check` several times between updates does
    // not change the answer.
    void Update(double dt, Player&, LocationModel&, CharacterModel&) override { _elapsedTime += dt; }
    // The end is inclusive. With a target of 1.0 and steps of 0.4 the sums are 0.4, 0.8 and 1.2,
    // so it first holds after the third update.
    bool Check(Player&, LocationModel&, CharacterModel&) override { return _elapsedTime >= _targetTime; }

 private:
    double _elapsedTime = 0, _targetTime = 0;
};

struct ProbabilityNodeConditionDescription : BehaviourNodeConditionDescription {
    ProbabilityNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Probability(Raw::GetFloat(node, "probability", 0)) {}
    const float Probability;
};

struct ProbabilityNodeCondition : BehaviourNodeCondition<ProbabilityNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player&, LocationModel&, CharacterModel&) override {
        // Draws afresh on each call and remembers nothing, so repeated checks add up. If the draws
        // are uniform, a probability of 0.1 checked ten times holds at least once in about 65% of
        // cases.
        return Random::Shared().Float(0, 1) <= _description.Probability;
    }
};

}  // namespace

// Binds each condition class to the kind name given beside it. "external" has no class of its own,
// being the plain forwarding wrapper with a description that looks its child up.
void RegisterLogicConditions(FactoryBuilder& factory) {
    AddKind<TrueBehaviourNodeCondition>(factory, "true");
    AddKind<FalseBehaviourNodeCondition>(factory, "false");
    AddKind<AndBehaviourNodeCondition>(factory, "and");
    AddKind<OrBehaviourNodeCondition>(factory, "or");
    AddKind<NotBehaviourNodeCondition>(factory, "not");
    AddKind<ExternalNodeCondition>(factory, "external");
    AddKind<TimerBehaviourNodeCondition>(factory, "timer");
    AddKind<ProbabilityNodeCondition>(factory, "probability");
}

}  // namespace game
