/*
 * Reads the parameters of each kind of weapon attack from its JSON node. Every constructor first
 * hands the node to the base class, which takes the type from it, and then reads its own keys.
 * Scalar keys that are absent become 0, whereas a distance range must be a list of exactly two
 * numbers.
 */
#include "actors/weapons/WeaponAttackActionDescription.h"

#include "rules/Rule.h"

namespace game {
namespace {

// Keeps the order of the list, so [2, 5] means a minimum of 2 and a maximum of 5. Any other length
// throws an error that names the key.
std::pair<float, float> GetRange(const NodePtr& node, std::string_view key) {
    const std::vector<float> range = Raw::GetFloatList(node, key);
    if (range.size() == 2) return {range[0], range[1]};
    throw JsonError("\"" + std::string(key) + "\" must hold two numbers");
}

}  // namespace

FollowWeaponAttackActionDescription::FollowWeaponAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node), _followDistance(Raw::GetFloat(node, "follow_distance", 0)) {}

RadiusWeaponAttackActionDescription::RadiusWeaponAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node), _radius(Raw::GetFloat(node, "radius", 0)) {}

ConeWeaponAttackActionDescription::ConeWeaponAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node),
      _radius(Raw::GetFloat(node, "radius", 0)),
      _angle(Raw::GetFloat(node, "angle", 0)) {}

// The shell count goes through AboveZero, while the radius is stored as read.
BombardierWeaponAttackActionDescription::BombardierWeaponAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node),
      _distanceRange(GetRange(node, "distance_range")),
      _amount(AboveZero("amount", Raw::GetInt(node, "amount", 0))),
      _shellRadius(Raw::GetFloat(node, "shell_radius", 0)) {}

// OverheatCooldownSpeedRatio divides by cooldown_time, so it must not be 0 where that ratio is
// used. Overheating after 6 seconds and cooling in 3 gives a ratio of 2.
MinigunAttackActionDescription::MinigunAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node),
      _rotorStartTime(Raw::GetDouble(node, "rotor_start_time", 0)),
      _overheatTime(Raw::GetDouble(node, "overheat_time", 0)),
      _cooldownTime(Raw::GetDouble(node, "cooldown_time", 0)) {}

// MissFireOverchargeTime comes from the key "miss_overcharge_time", which differs from the
// member's name. An absent damage multiplier is 0, not a neutral 1.
BowWeaponAttackActionDescription::BowWeaponAttackActionDescription(const NodePtr& node)
    : WeaponAttackActionDescription(node),
      _arrowSpeed(Raw::GetFloat(node, "arrow_speed", 0)),
      _missShotDistance(Raw::GetFloat(node, "miss_shot_distance", 0)),
      _missFireOverchargeTime(Raw::GetDouble(node, "miss_overcharge_time", 0)),
      _minChargeTime(Raw::GetFloat(node, "min_charge_time", 0)),
      _maxChargeDamageMultiplier(Raw::GetFloat(node, "max_charge_damage_multiplier", 0)),
      _headshotProbability(Raw::GetFloat(node, "headshot_probability", 0)) {}

}  // namespace game
