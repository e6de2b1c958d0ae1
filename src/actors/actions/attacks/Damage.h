#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

namespace game {

class CharacterModel;
class IEntity;
class WeaponDescription;

// The rules that blows and arrows share.

bool HasHealth(const CharacterModel& character);
/// The share of the damage that gets through the target's "armor": each point adds 6 % of effective health.
float ArmorFactor(const CharacterModel& target);
/// Lowers the target's health, wears its armour and awards its avatar's "take_damage_reward".
void DealDamage(CharacterModel& target, int damage, const CharacterModel& attacker, Vector3 sourcePosition,
                const WeaponDescription& weapon, int hitState);
/// If the target is dead now: its kill reward goes to `rewardedPlayer`, unless that is null, and it becomes
/// loot.
void SettleDeath(CharacterModel& target, IEntity* rewardedPlayer);

}  // namespace game
