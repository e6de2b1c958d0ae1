/*
 * Applies the consequences of a blow that has already been judged to land, in two steps.
 * `DealDamage` takes the final damage, with `ArmorFactor` already worked in by the caller, and
 * `SettleDeath` must follow it, since it reads the health that is left.
 */
#include "actors/actions/attacks/Damage.h"

#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "rules/Arguments.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

const AvatarDescription& AvatarOf(const CharacterModel& character) {
    return References::Instance().Avatars()[character.AvatarId()];
}

}  // namespace

bool HasHealth(const CharacterModel& character) { return character.Stats()["health"].Amount() > 0; }

float ArmorFactor(const CharacterModel& target) {
    const float armor = static_cast<float>(target.Stats()["armor"].Amount()) * 0.06f;
    return 1 - armor / (armor + 1);
}

void DealDamage(CharacterModel& target, int damage, const CharacterModel& attacker, Vector3 sourcePosition,
                const WeaponDescription& weapon, int hitState) {
    target.Hit(damage, sourcePosition, &weapon, hitState, attacker.AvatarId(), attacker.Name());
    // Each armour stack loses one point per hit, whatever the damage was.
    for (DurabilityInventoryStack* armor : target.Equip().GetStacks<DurabilityInventoryStack>("armor")) {
        armor->ChangeDurability(-1);
        if (armor->Durability() == 0 && armor->Brokeable()) target.Equip().RemoveStack(*armor);
    }
    Arguments arguments;
    arguments.AddDouble("cleanliness_penalty", weapon.CleanlinessPenalty());
    AvatarOf(target).TakeDamageReward().Award(&target, &arguments);
}

// Nothing here remembers an earlier death, so a second call on the same dead target would reward
// and drop again. Callers check `HasHealth` before they strike.
void SettleDeath(CharacterModel& target, IEntity* rewardedPlayer) {
    if (HasHealth(target)) return;
    if (rewardedPlayer) AvatarOf(target).KillReward().Award(rewardedPlayer);
    target.MakeDrop();
}

}  // namespace game
