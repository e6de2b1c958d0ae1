#pragma once

#include "design/Description.h"

namespace game {

class CharacterModel;
class LocationModel;
class Player;

/// The design data of a condition. Its id is the transition's target or the key in
/// "behaviour_tree_conditions", and empty for the child of another condition.
class IBehaviourNodeConditionDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IBehaviourNodeConditionDescription>(const std::string& id,
                                                                         const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// Enough for a kind without settings, and the base of all others.
class BehaviourNodeConditionDescription : public IBehaviourNodeConditionDescription {
 public:
    using IBehaviourNodeConditionDescription::IBehaviourNodeConditionDescription;
};

/// An entry of "behaviour_tree_conditions", which "external" conditions refer to.
class BehaviourNodeConditionDescriptionContainer : public Description {
 public:
    BehaviourNodeConditionDescriptionContainer(const std::string& id, const NodePtr& node)
        : Description(id, node),
          _condition(BuildTypedDescription<IBehaviourNodeConditionDescription>(id, node)) {}
    const IBehaviourNodeConditionDescription& BehaviourNodeConditionDescription() const {
        return *_condition;
    }

 private:
    std::unique_ptr<const IBehaviourNodeConditionDescription> _condition;
};

/// Guards one transition of a state machine node, which owns it.
class IBehaviourNodeCondition {
 public:
    using Family = IBehaviourNodeCondition;
    using DescriptionFamily = IBehaviourNodeConditionDescription;
    using Creation = std::unique_ptr<IBehaviourNodeCondition>(const DescriptionFamily& description);

    virtual ~IBehaviourNodeCondition() = default;
    /// When the node is entered.
    virtual void Init() = 0;
    /// Each time the node tests its transitions, before any of them is checked. `dt` in seconds.
    virtual void Update(double dt, Player& player, LocationModel& location, CharacterModel& owner) = 0;
    virtual bool Check(Player& player, LocationModel& location, CharacterModel& owner) = 0;
};

/// Base of all conditions; a stateless one overrides `Check` alone. `T` is its description class.
template <class T>
class BehaviourNodeCondition : public IBehaviourNodeCondition {
 public:
    using DescriptionType = T;

    explicit BehaviourNodeCondition(const IBehaviourNodeConditionDescription& description)
        : _description(dynamic_cast<const T&>(description)) {}

    void Init() override {}
    void Update(double, Player&, LocationModel&, CharacterModel&) override {}

 protected:
    const T& _description;
};

}  // namespace game
