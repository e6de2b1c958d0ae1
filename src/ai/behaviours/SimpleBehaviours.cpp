// Standing still, fleeing, and the two kinds that delegate to other behaviours.

#include "actors/CharacterModel.h"
#include "actors/actions/movement/MovePathAction.h"
#include "ai/AiFactory.h"
#include "ai/Behaviour.h"
#include "ai/behaviours/ITargetSelector.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/random/Random.h"
#include "platform/physics/SceneQueries.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {
namespace {

// Orders nothing and cancels nothing: actions that the character already has queued are left as
// they are.
struct NullBehaviour : Behaviour<BehaviourDescription> {
    using Behaviour::Behaviour;
    void Update(double, Player&, LocationModel&, CharacterModel&) override {}
};

// Holds only the id. The entry it names is looked up when a behaviour is constructed from this
// description, not when the description is read.
struct ExternalBehaviourDescription : BehaviourDescription {
    explicit ExternalBehaviourDescription(const NodePtr& node)
        : BehaviourDescription(node), BehaviourId(Raw::GetId(node, "id", "behaviours")) {}
    const std::string BehaviourId;
};

/// A private copy of an entry of "behaviours".
class ExternalBehaviour : public Behaviour<ExternalBehaviourDescription> {
 public:
    // Instantiates the entry at once, so that each external behaviour has progress of its own
    // although the description is shared. An entry may itself be external; such a chain has to end
    // in another kind, because every link is constructed inside the one before it.
    explicit ExternalBehaviour(const IBehaviourDescription& description) : Behaviour(description) {
        const auto& shared = GameContext::Current().Design().Behaviours()[_description.BehaviourId];
        _externalBehaviour =
            AtPlace("behaviours", shared.Id(), [&] { return Instantiate<IBehaviour>(shared.Behaviour()); });
    }

    void Update(double dt, Player& player, LocationModel& location, CharacterModel& character) override {
        _externalBehaviour->Update(dt, player, location, character);
    }
    // The wrapper has no progress of its own, so a reset has to reach the copy to have any effect.
    void Reset() override { _externalBehaviour->Reset(); }

 private:
    Owned<IBehaviour> _externalBehaviour;
};

// The requirement is tested on whoever "requirement_target" selects, which need not be the
// character that the behaviour drives. "regular" and "critical" are complete behaviours, so these
// kinds can be nested.
struct RequirementElseBehaviourDescription : BehaviourDescription {
    explicit RequirementElseBehaviourDescription(const NodePtr& node)
        : BehaviourDescription(node),
          RequirementTarget(BuildRule<ITargetSelectorDescription>(node, "requirement_target")),
          Requirement(BuildRule<IRequirement>(node, "requirement")),
          Regular(BuildRule<IBehaviourDescription>(node, "regular")),
          Critical(BuildRule<IBehaviourDescription>(node, "critical")) {}
    const std::unique_ptr<const ITargetSelectorDescription> RequirementTarget;
    const std::unique_ptr<const IRequirement> Requirement;
    const std::unique_ptr<const IBehaviourDescription> Regular, Critical;
};

/// Runs "critical" while the requirement holds for the selected character, otherwise (also with nobody
/// selected) "regular". On purpose neither a switch nor `Reset` restarts them: each resumes where it stopped.
class RequirementElseBehaviour : public Behaviour<RequirementElseBehaviourDescription> {
 public:
    // Both branches are instantiated up front and kept for the lifetime of this object. Building
    // one at each switch would lose the place where it stopped.
    explicit RequirementElseBehaviour(const IBehaviourDescription& description)
        : Behaviour(description),
          _requirementTarget(Instantiate<ITargetSelector>(*_description.RequirementTarget)),
          _regular(Instantiate<IBehaviour>(*_description.Regular)),
          _critical(Instantiate<IBehaviour>(*_description.Critical)) {}

    void Update(double dt, Player& player, LocationModel& location, CharacterModel& character) override {
        // Has to come first: `Target` only hands out what the last update chose.
        _requirementTarget->Update(player, location, character);
        const CharacterModel* target = _requirementTarget->Target();
        // Evaluated anew in every update, so the branch can change from one update to the next.
        // The null test comes first because the requirement is only meant to see a real character.
        const bool critical = target && _description.Requirement->Check(target);
        (critical ? _critical : _regular)->Update(dt, player, location, character);
    }

 private:
    const std::unique_ptr<ITargetSelector> _requirementTarget;
    const Owned<IBehaviour> _regular, _critical;
};

// Settings of a flight. Only the selector, the rules and three numbers are kept here; what changes
// during play lives in the behaviour and in the character's action queue.
struct RunAwayFromAttackBehaviourDescription : BehaviourDescription {
    explicit RunAwayFromAttackBehaviourDescription(const NodePtr& node)
        : BehaviourDescription(node),
          TargetSelectorDescription(BuildRule<ITargetSelectorDescription>(node, "target")),
          TargetArgumentGenerator(BuildRule<IArgumentGenerator>(node, "target_argument_generator")),
          StartRunRequirement(BuildRule<IRequirement>(node, "start_run_requirement")),
          TargetRequirement(BuildRule<IRequirement>(node, "target_requirement")),
          StartRunReward(BuildRule<IReward>(node, "start_run_reward")),
          Radius(Raw::GetFloat(node, "radius", 0)),
          Angle(Raw::GetFloat(node, "angle", 0)),
          ExternalSpeedModifier(Raw::GetFloat(node, "speed_modifier", 1)) {}
    const std::unique_ptr<const ITargetSelectorDescription> TargetSelectorDescription;
    // Makes the arguments for `StartRunRequirement` out of the target, so that the character's
    // decision to run can depend on what the target is doing.
    const std::unique_ptr<const IArgumentGenerator> TargetArgumentGenerator;
    // The first is tested on the character that would run, the second on the target. With no
    // target the second is skipped and does not prevent the run.
    const std::unique_ptr<const IRequirement> StartRunRequirement, TargetRequirement;
    const std::unique_ptr<const IReward> StartRunReward;
    /// The distance of one flight, and the width in degrees of the spread of its direction.
    const float Radius, Angle;
    // Handed to the move action as it is; 1 when the data leaves it out.
    const float ExternalSpeedModifier;
};

// Makes one flight at a time: choose a target, test both requirements, award the reward, find a
// path and queue a single move along it. The next flight can start only when the queue is empty
// again.
class RunAwayFromAttackBehaviour : public Behaviour<RunAwayFromAttackBehaviourDescription> {
 public:
    explicit RunAwayFromAttackBehaviour(const IBehaviourDescription& description)
        : Behaviour(description),
          _targetSelector(Instantiate<ITargetSelector>(*_description.TargetSelectorDescription)) {}

    void Update(double, Player& player, LocationModel& location, CharacterModel& character) override {
        // Runs even while the character is busy, so that the choice is up to date when the queue
        // empties.
        _targetSelector->Update(player, location, character);
        // Any queued action blocks a new flight, not just an earlier flight. Without this test the
        // destination would be drawn again in each update and the character would keep changing
        // direction.
        if (!character.Actions().IsEmpty()) return;
        const CharacterModel* target = _targetSelector->Target();
        // The generator needs a character, so without a target the arguments stay null and the
        // requirement is checked with null arguments.
        const auto arguments = target ? _description.TargetArgumentGenerator->Generate(*target) : nullptr;
        if (!_description.StartRunRequirement->Check(&character, arguments.get())) return;
        if (target && !_description.TargetRequirement->Check(target)) return;

        // Comes after both requirements but before the path search, and does not depend on the
        // result of the search.
        _description.StartRunReward->Award(&character);
        auto path = GameContext::Current().Scene().FindPath(character.Position(),
                                                            Destination(character, target), false);
        if (path.empty()) return;
        character.Actions().Clear();
        // The action takes over the path, which must not be used after this. It is initialised
        // before it is handed to the queue, since `move` is empty once it has been added.
        auto move = MakeOwned<MovePathAction>(character, std::move(path), _description.ExternalSpeedModifier);
        move->Init();
        character.Actions().Add(std::move(move));
    }

 private:
    // Takes the direction from the target to the character, scales it to `Radius` and turns it
    // about the y axis by a random angle. With a radius of 5, the target at (0, 0, 0) and the
    // character at (3, 0, 4), the offset is (3, 0, 4) and a spread of 0 gives (6, 0, 8). An
    // `Angle` of 60 draws the spread from -30 to 30. Turning changes the direction only, so the
    // point stays `Radius` away from the character.
    Vector3 Destination(const CharacterModel& character, const CharacterModel* target) const {
        if (!target) return Vector3(0);  // on purpose: with nothing to flee from it heads for the centre
        const float spread = Random::Shared().Float(-_description.Angle / 2, _description.Angle / 2);
        const Vector3 away = Normalized(character.Position() - target->Position()) * _description.Radius;
        return character.Position() + FromEuler({0, spread, 0}) * away;
    }

    const std::unique_ptr<ITargetSelector> _targetSelector;
};

}  // namespace

// The strings are the names under which the kinds are registered. They are independent of the
// class names, so a class can be renamed without touching its string.
void RegisterSimpleBehaviours(FactoryBuilder& factory) {
    AddKind<NullBehaviour>(factory, "null");
    AddKind<ExternalBehaviour>(factory, "external");
    AddKind<RequirementElseBehaviour>(factory, "requirement_else");
    AddKind<RunAwayFromAttackBehaviour>(factory, "run_away_from_attack");
}

}  // namespace game
