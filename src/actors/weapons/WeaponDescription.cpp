/*
 * Loads a weapon's numbers, attack action and critical-hit rules from its design node, and works
 * out its reach against a given avatar. The constructor reads everything once, and the getters
 * then return it unchanged. Absent numbers become 0, including the speed modifier.
 */
#include "actors/weapons/WeaponDescription.h"

#include "actors/weapons/WeaponAttackActionDescription.h"
#include "rules/IAmount.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

namespace game {

WeaponDescription::WeaponDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _attackEndingTime(Raw::GetFloat(node, "attack_ending_time", 0)),
      _rechargingTime(Raw::GetFloat(node, "recharging_time", 0)),
      _rechargeCount(Raw::GetInt(node, "recharge_count", 0)),
      _hitStates(Raw::GetIntList(node, "states_count")),
      _isRechargeable(Raw::GetBool(node, "is_rechargeable", false)),
      _cleanlinessPenalty(Raw::GetDouble(node, "cleanliness_penalty", 0)),
      _damage(Raw::GetInt(node, "damage", 0)),
      _durabilityPrice(Raw::GetInt(node, "durability_price", 0)),
      _attackDamageTime(Raw::GetFloat(node, "attack_damage_time", 0)),
      _attackRange(Raw::GetFloat(node, "attack_range", 0)),
      _speedModifier(Raw::GetFloat(node, "speed_modifier", 0)),
      _attackAction(BuildRule<WeaponAttackActionDescription>(node, "attack_action")),
      _criticalCharacterRequirement(BuildRule<IRequirement>(node, "critical_character_requirement")),
      _criticalTargetRequirement(BuildRule<IRequirement>(node, "critical_target_requirement")),
      _criticalModifier(BuildRule<IAmount>(node, "critical_modifier")),
      _defaultModifier(BuildRule<IAmount>(node, "default_modifier")) {
    // The keys of this table are avatar ids, and the values are distances to add to the weapon's
    // normal range.
    const NodePtr offsets = Raw::TryGetNodeById(node, "custom_attack_range_offset", "avatars");
    for (const JsonEntry& entry : *offsets) {
        _customAttackRange.emplace(entry.Key(), Raw::GetDouble(offsets, entry.Key(), 0));
    }
}
// Defined here because the header only forward-declares the types held by unique_ptr, and deleting
// them needs the complete types included above.
WeaponDescription::~WeaponDescription() = default;

// An avatar without an entry gets the plain range. With a range of 2.5, an offset of 0.4 gives
// 2.9, and a negative offset shortens the reach. The sum is made in double and narrowed only at
// the end.
float WeaponDescription::GetAttackRange(std::string_view avatarId) const {
    const auto offset = _customAttackRange.find(avatarId);
    return static_cast<float>(_attackRange + (offset == _customAttackRange.end() ? 0 : offset->second));
}

}  // namespace game
