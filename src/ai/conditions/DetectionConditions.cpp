// Conditions on the owner's target and surroundings. Detection ignores walls.

#include "actors/actions/attacks/WeaponAttackAction.h"
#include "actors/actions/movement/Steering.h"
#include "ai/AiCombat.h"
#include "ai/AiFactory.h"
#include "ai/AiQueries.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "location/model/BushObjectModel.h"
#include "platform/base/Math.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

namespace game {
namespace {

using HaveTargetBehaviourNodeConditionDescription = BehaviourNodeConditionDescription;

// Like all conditions here it keeps no state between checks and overrides neither `Init` nor
// `Update`, so the answer depends only on the moment of the check.
struct HaveTargetBehaviourNodeCondition
    : BehaviourNodeCondition<HaveTargetBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        return GetTarget(player, location, owner) != nullptr;
    }
};

using HaveTargetIsPlayerBehaviourNodeConditionDescription = BehaviourNodeConditionDescription;

struct HaveTargetIsPlayerBehaviourNodeCondition
    : BehaviourNodeCondition<HaveTargetIsPlayerBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Reads a flag of the owner's AI and does not go through `GetTarget`, so it does not tell
    // whether a target can be found at the moment.
    bool Check(Player&, LocationModel&, CharacterModel& owner) override { return owner.Ai().TargetPlayer(); }
};

// The generator is optional. The key is tested first, so that data without it yields null and not
// an attempt to build a rule from nothing.
std::unique_ptr<const IArgumentGenerator> TryBuildGenerator(const NodePtr& node) {
    constexpr std::string_view Key = "detect_requirement_argument_generator";
    return node->Contains(Key) ? BuildRule<IArgumentGenerator>(node, Key) : nullptr;
}

struct TargetRequirementBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    TargetRequirementBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Requirement(BuildRule<IRequirement>(node, "requirement")),
          ArgumentGenerator(TryBuildGenerator(node)) {}
    const std::unique_ptr<const IRequirement> Requirement;
    // Null when the data names no generator; the requirement is then checked without arguments.
    const std::unique_ptr<const IArgumentGenerator> ArgumentGenerator;
};

// Tests the target, with arguments made from the owner. The requirement can thus relate the two,
// such as a property of the target to a value of the character that hunts it.
struct TargetRequirementBehaviourNodeCondition
    : BehaviourNodeCondition<TargetRequirementBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        // Without a target the condition fails, whatever the requirement says, so a requirement
        // that is meant to hold for nobody cannot be expressed here.
        if (!target) return false;
        const auto& generator = _description.ArgumentGenerator;
        // The arguments have to stay in this local until the check is over, because the
        // requirement gets a bare pointer to them.
        const auto arguments = generator ? generator->Generate(owner) : nullptr;
        return _description.Requirement->Check(target, arguments.get());
    }
};

struct TargetInWeaponRangeBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    TargetInWeaponRangeBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          LineOfSight(Raw::GetBool(node, "line_of_sight", false)) {}
    /// Also requires that no wall would stop the attack, by the attack's own raycast.
    const bool LineOfSight;
};

struct TargetInWeaponRangeBehaviourNodeCondition
    : BehaviourNodeCondition<TargetInWeaponRangeBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // The range is tested first, so the raycast is made only for a target within reach, and only
    // if `LineOfSight` asks for it. Without that setting a target behind a wall counts as in
    // range.
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        if (!target || !InWeaponRange(owner, *target)) return false;
        return !_description.LineOfSight || !IsWallBetween(owner.Position(), target->Position());
    }
};

using PathToTargetNodeConditionDescription = BehaviourNodeConditionDescription;

struct PathToTargetNodeCondition : BehaviourNodeCondition<PathToTargetNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Each check with a target makes a path search, which costs more than the distance tests in
    // this file. Placing it behind cheaper transitions saves the search whenever one of those
    // fires first.
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        return target && !FindCompletePath(owner.Position(), target->Position()).empty();
    }
};

// The detector reads its own settings from the same node. It belongs to the description, so
// conditions made from one description share it, and it is used as a constant.
struct DetectTargetNodeConditionDescription : BehaviourNodeConditionDescription {
    DetectTargetNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Detector(node) {}
    const TargetDetector Detector;
};

// Looks for any living character that the detector accepts; the owner need not have a target yet.
// The one that is found is not kept: the result tells only that there is one.
struct DetectTargetNodeCondition : BehaviourNodeCondition<DetectTargetNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        return _description.Detector.ClosestTarget(player, location, owner,
                                                   TargetDetector::Candidates::Living);
    }
};

using DetectNewTargetNodeConditionDescription = DetectTargetNodeConditionDescription;

/// The owner has a target, and the nearest detected character is another one.
struct DetectNewTargetNodeCondition : BehaviourNodeCondition<DetectNewTargetNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Compares identities, not distances. With A as the target, it holds when B is the closest
    // detected character, and fails when A itself is the closest or when nothing is detected.
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        if (!target) return false;
        const CharacterModel* closest =
            _description.Detector.ClosestTarget(player, location, owner, TargetDetector::Candidates::Living);
        return closest && closest != target;
    }
};

// A radius left out of the data is 0, which only a target at the owner's own position can satisfy.
struct DetectTargetRadiusConditionDescription : BehaviourNodeConditionDescription {
    DetectTargetRadiusConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node), Radius(Raw::GetFloat(node, "radius", 0)) {}
    const float Radius;
};

struct DetectTargetRadiusCondition : BehaviourNodeCondition<DetectTargetRadiusConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Measures the distance to the target that the owner already has and does not search for
    // another. The limit is inclusive: with a radius of 5, a distance of exactly 5 passes.
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        return target && Distance(owner.Position(), target->Position()) <= _description.Radius;
    }
};

// Lists avatars of its own and does not use the detector, so it works independently of the owner's
// target.
struct DetectEnemyRadiusConditionDescription : BehaviourNodeConditionDescription {
    DetectEnemyRadiusConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Enemies(Raw::GetIdList(node, "enemies", "avatars")),
          Radius(Raw::GetFloat(node, "radius", 0)) {}
    const std::vector<std::string> Enemies;
    const float Radius;
};

/// Like the cone below, it also finds corpses, and the owner itself when its avatar is listed.
struct DetectEnemyRadiusCondition : BehaviourNodeCondition<DetectEnemyRadiusConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Succeeds at the first listed character within the radius, which need not be the closest. If
    // none is found, the range is empty and the result is false.
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        return std::ranges::any_of(
            FindAvatars(player, location, _description.Enemies), [&](const auto* enemy) {
                return Distance(owner.Position(), enemy->Position()) <= _description.Radius;
            });
    }
};

// Takes the list and the radius from the radius condition and adds only the angle. With the
// default of 0 nothing but a character straight ahead can pass.
struct DetectEnemyConeConditionDescription : DetectEnemyRadiusConditionDescription {
    DetectEnemyConeConditionDescription(const std::string& id, const NodePtr& node)
        : DetectEnemyRadiusConditionDescription(id, node), Angle(Raw::GetFloat(node, "angle", 0)) {}
    const float Angle;
};

/// "angle" is the full width of the cone in degrees.
struct DetectEnemyConeCondition : BehaviourNodeCondition<DetectEnemyConeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel& location, CharacterModel& owner) override {
        // Taken once, since it is the same for each candidate.
        const Vector3 facing = Facing(owner);
        return std::ranges::any_of(FindAvatars(player, location, _description.Enemies),
                                   [&](const auto* enemy) {
                                       const Vector3 offset = enemy->Position() - owner.Position();
                                       // Both limits are inclusive, and the angle is halved
                                       // because it is measured to either side of the facing. With
                                       // an angle of 90 and a radius of 10, an enemy 8 away and 40
                                       // degrees to the side passes, while one at 50 degrees does
                                       // not.
                                       return Length(offset) <= _description.Radius &&
                                              AngleBetween(facing, offset) <= _description.Angle / 2;
                                   });
    }
};

struct DetectResourceBehaviourNodeConditionDescription : BehaviourNodeConditionDescription {
    DetectResourceBehaviourNodeConditionDescription(const std::string& id, const NodePtr& node)
        : BehaviourNodeConditionDescription(id, node),
          Resources(Raw::GetIdList(node, "resources", "resource_objects")) {}
    const std::vector<std::string> Resources;
};

struct DetectResourceBehaviourNodeCondition
    : BehaviourNodeCondition<DetectResourceBehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    // Passes no radius of its own to the search and asks only whether it finds a resource of a
    // listed kind. Which one is found is not kept.
    bool Check(Player&, LocationModel& location, CharacterModel& owner) override {
        return FindClosestResource(location, owner.Position(), _description.Resources) != nullptr;
    }
};

/// The owner stands in a bush that the player's character is in.
struct PlayerBushBehaviourNodeCondition : BehaviourNodeCondition<BehaviourNodeConditionDescription> {
    using BehaviourNodeCondition::BehaviourNodeCondition;
    bool Check(Player& player, LocationModel&, CharacterModel& owner) override {
        // Goes through the bushes of the player's character, so with the player outside any bush
        // the result is false. The owner is tested by distance and not by a bush state of its own.
        return std::ranges::any_of(player.Character().BushState().Bushes(), [&](const BushObjectModel* bush) {
            // Compares squares, which spares the square root. For a bush of radius 3 the limit is
            // 9: an owner 2 away along both x and z gives 8 and is inside, while 3 and 1 give 10
            // and is outside. Flattening takes the height of the bush out of the distance.
            return SqrDistance(Flattened(bush->Position()), owner.Position()) <=
                   bush->Radius() * bush->Radius();
        });
    }
};

}  // namespace

// Some names are easily confused: "radius_detect_target" searches for a character with the
// detector, "detect_target_radius" measures the distance to the present target, and
// "detect_enemy_radius" looks for listed avatars.
void RegisterDetectionConditions(FactoryBuilder& factory) {
    AddKind<HaveTargetBehaviourNodeCondition>(factory, "have_target");
    AddKind<HaveTargetIsPlayerBehaviourNodeCondition>(factory, "have_target_is_player");
    AddKind<TargetRequirementBehaviourNodeCondition>(factory, "target_requirement");
    AddKind<TargetInWeaponRangeBehaviourNodeCondition>(factory, "target_in_weapon_range");
    AddKind<PathToTargetNodeCondition>(factory, "path_to_target");
    AddKind<DetectTargetNodeCondition>(factory, "radius_detect_target");
    AddKind<DetectNewTargetNodeCondition>(factory, "radius_detect_new_target");
    AddKind<DetectTargetRadiusCondition>(factory, "detect_target_radius");
    AddKind<DetectEnemyRadiusCondition>(factory, "detect_enemy_radius");
    AddKind<DetectEnemyConeCondition>(factory, "detect_enemy_cone");
    AddKind<DetectResourceBehaviourNodeCondition>(factory, "detect_resource");
    AddKind<PlayerBushBehaviourNodeCondition>(factory, "player_bush_condition");
}

}  // namespace game
