/*
 * Combat helpers for the AI: turning to a target, starting an attack, picking a weapon by weight
 * and finding the closest suitable target. WeaponWeights and TargetDetector are configured once
 * from design nodes and then consulted through const methods. Detection combines an avatar filter,
 * an optional check for life and a requirement whose arguments are generated from the watching
 * character.
 */
#include "ai/AiCombat.h"

#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/actions/movement/Steering.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "ai/AiQueries.h"
#include "platform/base/random/Random.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

#include <optional>

namespace game {

void RotateToTarget(CharacterModel& owner, const CharacterModel& target) {
    // Two characters on the same spot have no direction between them, so the owner keeps its
    // rotation.
    if (SqrDistance(owner.Position(), target.Position()) <= 0) return;
    FaceTowards(owner, target.Position());
}

// A null weapon means the one the owner currently has. The returned action belongs to the owner's
// action queue, so the reference is good only while the queue keeps it.
EntityAction& QueueAttack(Player& player, LocationModel& location, CharacterModel& owner,
                          CharacterModel& target, const WeaponDescription* weapon) {
    const auto& description = (weapon ? *weapon : owner.Weapon()).AttackActionDescription();
    auto attack = FactoryManager::Factory().Build<IWeaponAttackAction>(description.Type(), owner, player,
                                                                       location, &target, description);
    // Taken before the move below, which leaves the unique_ptr empty. The object itself stays
    // where it is, so the reference remains valid.
    EntityAction& action = *attack;
    action.Init();
    owner.Actions().Add(std::move(attack));
    return action;
}

// Returns a vector, not a map, so the weapons keep the order in which the node lists them. An
// entry's value is its weight.
std::vector<std::pair<std::string, float>> ReadWeaponTable(const NodePtr& node, std::string_view key) {
    const NodePtr table = Raw::TryGetNodeById(node, key, "weapons");
    std::vector<std::pair<std::string, float>> weapons;
    for (const JsonEntry& entry : table)
        weapons.emplace_back(entry.Key(), Raw::GetFloat(table, entry.Key(), 0));
    return weapons;
}

WeaponWeights::WeaponWeights(const NodePtr& node) : _weapons(ReadWeaponTable(node, "weapons")) {
    for (const auto& [id, weight] : _weapons) _totalWeightSum += weight;
}

// Picks a weapon with a chance proportional to its weight. Weights of 1 and 3 put the limits at
// 0.25 and 1, so a roll of 0.2 takes the first and 0.6 the second. The weights need not add up to
// 1. With an empty table it returns false and the character keeps its weapon.
bool WeaponWeights::SwitchDefaultWeapon(CharacterModel& character) const {
    const float roll = Random::Shared().Float(0, 1);
    float sum = 0;
    for (const auto& [id, weight] : _weapons) {
        sum += weight;
        if (roll <= sum / _totalWeightSum) {  // false for a total of 0, where the quotient is NaN
            character.SwitchDefaultWeapon(id);
            return true;
        }
    }
    return false;
}

TargetDetector::TargetDetector(const NodePtr& node)
    : _detectRequirementArgumentGenerator(
          BuildRule<IArgumentGenerator>(node, "detect_requirement_argument_generator")),
      _detectRequirement(BuildRule<IRequirement>(node, "detect_requirement")),
      _inclusive(Raw::GetBool(node, "inclusive", false)),
      _avatars(Raw::GetIdList(node, "avatars", "avatars")) {}

TargetDetector::~TargetDetector() = default;

bool TargetDetector::CheckAvatar(const CharacterModel& candidate) const {
    // The flag decides whether the list admits or excludes. With "wolf" listed, an inclusive
    // detector accepts only wolves, and an exclusive one, the default, accepts everyone but
    // wolves.
    return HasAvatar(candidate, _avatars) == _inclusive;
}

CharacterModel* TargetDetector::ClosestTarget(Player& player, LocationModel& location,
                                              const CharacterModel& owner, Candidates candidates) const {
    // The arguments depend on the owner alone, so one set serves all candidates.
    std::optional<std::unique_ptr<IArguments>> arguments;
    return FindClosestCharacter(player, location, owner, [&](const CharacterModel& candidate) {
        // These cheap tests come first, so the arguments and the requirement cost nothing for
        // candidates that fail them.
        if (!CheckAvatar(candidate) || (candidates == Candidates::Living && candidate.IsDead())) return false;
        // Generated when the first candidate gets this far, and not at all if none does. The
        // optional records that generation has happened, even if the pointer it returned is null.
        if (!arguments) arguments = _detectRequirementArgumentGenerator->Generate(owner);
        return _detectRequirement->Check(&candidate, arguments->get());
    });
}

// Requirements read the watcher's place under these exact names. Of the rotation only the y
// component is passed, the turn about the vertical axis.
void SetWatcherArguments(Arguments& arguments, const CharacterModel& watcher) {
    arguments.Set("x", watcher.Position().x);
    arguments.Set("y", watcher.Position().y);
    arguments.Set("z", watcher.Position().z);
    arguments.Set("rotation", watcher.Rotation().y);
}

}  // namespace game
