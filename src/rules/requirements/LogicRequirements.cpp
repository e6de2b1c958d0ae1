/*
 * Builds conditions out of other conditions, amounts, arguments and the game context, and
 * registers them by type name. A composite builds its children from its own node in the
 * constructor, and Check then walks down the tree, handing on the entity and the arguments. The
 * player_character kind is the exception: it replaces the entity for everything below it. The
 * requirements keep no results of earlier checks, so kinds that roll or ask a service can answer
 * differently the next time.
 */
#include "rules/requirements/LogicRequirements.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/random/Random.h"
#include "rules/Arguments.h"

#include <algorithm>

namespace game {
namespace {

class FalseRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity*, const IArguments*) const override { return false; }
};

// Inverts the answer only: an exception from the child passes through and does not count as a
// failed check.
class NotRequirement : public Requirement {
 public:
    explicit NotRequirement(const NodePtr& node)
        : Requirement(node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        return !_requirement->Check(entity, arguments);
    }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

/// Forwards to an entry of "requirements", resolved again after a design data reload.
class ExternalRequirement : public Requirement {
 public:
    explicit ExternalRequirement(const NodePtr& node)
        : Requirement(node), _requirement(Raw::GetId(node, "id", "requirements")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        // The entry is checked with the caller's entity and arguments, so it can use the same
        // named arguments as a requirement written in place.
        return _requirement.Evaluate(GameContext::Current().Design().Requirements, [&](const auto& entry) {
            return entry.Requirement().Check(entity, arguments);
        });
    }

 private:
    DescriptionLink<RequirementContainer> _requirement;
};

// Strictly greater: 5 against 5 fails, 6 against 5 passes.
class GreaterRequirement : public Requirement {
 public:
    explicit GreaterRequirement(const NodePtr& node)
        : Requirement(node),
          _first(BuildRule<IAmount>(node, "first")),
          _second(BuildRule<IAmount>(node, "second")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        // Separate statements fix the order, first before second. Within one expression the
        // compiler could choose either order, which matters when both amounts draw from the same
        // random generator.
        const double first = _first->Generate(entity, arguments);
        const double second = _second->Generate(entity, arguments);
        return first > second;
    }

    const IAmount& First() const { return *_first; }
    const IAmount& Second() const { return *_second; }

 private:
    std::unique_ptr<const IAmount> _first, _second;
};

// Passes when the caller gave no arguments object at all. An object without entries is still an
// object and fails.
class NullArgumentRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity*, const IArguments* arguments) const override { return !arguments; }
};

class StringArgumentRequirement : public Requirement {
 public:
    explicit StringArgumentRequirement(const NodePtr& node)
        : Requirement(node),
          _argument(Raw::GetString(node, "argument", "")),
          _value(Raw::GetString(node, "value", "")) {}
    bool Check(const IEntity*, const IArguments* arguments) const override {
        // The comparison is exact, including case. It compares strings, so "1" and "1.0" differ.
        return Given(arguments, _argument).GetString(_argument) == _value;
    }

 private:
    std::string _argument, _value;
};

/// Passes with a probability, rolled at every call.
class ProbabilityRequirement : public Requirement {
 public:
    explicit ProbabilityRequirement(const NodePtr& node)
        : Requirement(node), _probability(Raw::GetFloat(node, "probability", 0)) {}
    bool Check(const IEntity*, const IArguments*) const override {
        // With a probability of 0.25, a draw of 0.2 passes and a draw of 0.3 fails. The draw comes
        // from the shared generator and not from the player's saved ones, so reloading a save does
        // not repeat it. A caller that needs one stable answer has to keep the result.
        return _probability >= Random::Shared().Float(0, 1);
    }

 private:
    float _probability;
};

/// The game runs as "android" for the design data, wherever it really runs.
class PlatformRequirement : public Requirement {
 public:
    // The comparison is made once here, since neither side can change later, and Check returns the
    // stored answer. A node without a "platform" key fails.
    explicit PlatformRequirement(const NodePtr& node)
        : Requirement(node), _holds(Raw::GetString(node, "platform", "") == "android") {}
    bool Check(const IEntity*, const IArguments*) const override { return _holds; }

 private:
    bool _holds;
};

/// A rewarded video is ready for the placement.
class AdEnableRequirement : public Requirement {
 public:
    explicit AdEnableRequirement(const NodePtr& node)
        : Requirement(node), _placementId(Raw::GetString(node, "placement_id", "")) {}
    bool Check(const IEntity*, const IArguments*) const override {
        // Asked at every call and not stored, because an advert can become ready or be used up
        // between two checks.
        return GameContext::Current().Adverts().CheckEnable(_placementId);
    }

 private:
    std::string _placementId;
};

/// Checks its child against the player's character instead of the player.
class PlayerCharacterRequirement : public Requirement {
 public:
    explicit PlayerCharacterRequirement(const NodePtr& node)
        : Requirement(node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        // The whole subtree below sees the character as its entity, while the arguments stay the
        // same. Player properties are therefore looked up on the character there, and nesting a
        // second player_character would look for a "character" of the character.
        return _requirement->Check(&PartOf<IEntity>(entity, "character"), arguments);
    }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

}  // namespace

// Builds the children in the order of the list, which is also the order in which Check asks them.
AndRequirement::AndRequirement(const NodePtr& node)
    : Requirement(node), _requirements(BuildRules<IRequirement>(node, "requirements")) {}

bool AndRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    // Stops at the first child that fails. A probability placed last is rolled only when the
    // children before it pass, so reordering the list can change how often it is rolled.
    return std::ranges::all_of(_requirements, [&](const auto& it) { return it->Check(entity, arguments); });
}

OrRequirement::OrRequirement(const NodePtr& node)
    : Requirement(node), _requirements(BuildRules<IRequirement>(node, "requirements")) {}

// Stops at the first child that passes: for "false", "true", "probability" the third is not
// rolled. An exception from a child ends the check even if a later child would have passed.
bool OrRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return std::ranges::any_of(_requirements, [&](const auto& it) { return it->Check(entity, arguments); });
}

// The key for the comparison is "operation", not "comparison". All three parts are built here, so
// Check has nothing left to parse.
OperationRequirement::OperationRequirement(const NodePtr& node)
    : Requirement(node),
      _first(BuildRule<IAmount>(node, "first")),
      _second(BuildRule<IAmount>(node, "second")),
      _comprassion(BuildRule<IComprasion>(node, "operation")) {}

bool OperationRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    // Both amounts are generated in full before the comparison sees them, first and then second,
    // whatever the operation is.
    const double first = _first->Generate(entity, arguments);
    const double second = _second->Generate(entity, arguments);
    // The sides must not be swapped: for an ordering such as less-than, 3 and 5 pass but 5 and 3
    // fail.
    return _comprassion->Check(first, second);
}

// The names are the "type" values of the design data, so a changed name breaks the nodes that use
// the old one. The kinds in the unnamed namespace can be reached only through this registration,
// and a new kind needs its own line here.
void RegisterLogicRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, TrueRequirement>("true");
    factory.AddVariant<IRequirement, FalseRequirement>("false");
    factory.AddVariant<IRequirement, AndRequirement>("and");
    factory.AddVariant<IRequirement, OrRequirement>("or");
    factory.AddVariant<IRequirement, NotRequirement>("not");
    factory.AddVariant<IRequirement, ExternalRequirement>("external");
    factory.AddVariant<IRequirement, OperationRequirement>("operation");
    factory.AddVariant<IRequirement, GreaterRequirement>("greater");
    factory.AddVariant<IRequirement, NullArgumentRequirement>("null_argument");
    factory.AddVariant<IRequirement, StringArgumentRequirement>("string_argument");
    factory.AddVariant<IRequirement, ProbabilityRequirement>("probability");
    factory.AddVariant<IRequirement, PlatformRequirement>("platform");
    factory.AddVariant<IRequirement, AdEnableRequirement>("ad_enable");
    factory.AddVariant<IRequirement, PlayerCharacterRequirement>("player_character");
}

}  // namespace game
