#pragma once

#include "design/Description.h"

#include <utility>
#include <vector>

namespace game {

class Arguments;
class CharacterModel;
class EntityAction;
class IArgumentGenerator;
class IRequirement;
class LocationModel;
class Player;
class WeaponDescription;

// The parts of a fight that behaviours, conditions and tree nodes share.

/// Keeps the rotation when both stand on the same spot.
void RotateToTarget(CharacterModel& owner, const CharacterModel& target);

/// Queues an attack with the owner's current weapon, or with `weapon`'s attack when one is given.
EntityAction& QueueAttack(Player& player, LocationModel& location, CharacterModel& owner,
                          CharacterModel& target, const WeaponDescription* weapon = nullptr);

/// The weapon ids under the key with their numbers, in document order.
std::vector<std::pair<std::string, float>> ReadWeaponTable(const NodePtr& node, std::string_view key);

/// A weighted random choice of the default weapon: the design key "weapons".
class WeaponWeights {
 public:
    explicit WeaponWeights(const NodePtr& node);
    /// False when nothing was chosen: there is no weapon or no weight.
    bool SwitchDefaultWeapon(CharacterModel& character) const;
    float TotalWeightSum() const { return _totalWeightSum; }

 private:
    std::vector<std::pair<std::string, float>> _weapons;
    float _totalWeightSum = 0;
};

/// Finds the characters that pass an avatar filter and a detection requirement: the design keys that the
/// "radius_detect_target" conditions and tree node have in common.
class TargetDetector {
 public:
    enum class Candidates { Living, LivingAndDead };

    explicit TargetDetector(const NodePtr& node);
    ~TargetDetector();

    /// Null when nobody is detected.
    CharacterModel* ClosestTarget(Player& player, LocationModel& location, const CharacterModel& owner,
                                  Candidates candidates) const;
    /// True when only the listed avatars are candidates, false when all others are.
    bool Inclusive() const { return _inclusive; }

 private:
    bool CheckAvatar(const CharacterModel& candidate) const;

    std::unique_ptr<const IArgumentGenerator> _detectRequirementArgumentGenerator;
    std::unique_ptr<const IRequirement> _detectRequirement;
    bool _inclusive;
    std::vector<std::string> _avatars;
};

/// Sets "x", "y", "z" and "rotation", the arguments that detector requirements read.
void SetWatcherArguments(Arguments& arguments, const CharacterModel& watcher);

}  // namespace game
