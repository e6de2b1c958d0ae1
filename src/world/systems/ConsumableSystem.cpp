/*
 * Hits a living character whose hunger or thirst is full, and drops its loot if that hit kills it.
 */
#include "world/systems/ConsumableSystem.h"

#include "platform/base/Math.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

// A stopped need does no harm even when full.
bool IsAtMaximum(ConsumableResource& need) { return need.IsRunning() && need.Amount() == need.Maximum(); }

}  // namespace

void ConsumableSystem::UpdateItem(CharacterModel& character, double) {
    const ResourceCollection& stats = character.Stats();
    IResource& health = stats["health"];
    if (health.Amount() <= 0) return;
    // Hunger and thirst together still deal one hit.
    if (!IsAtMaximum(stats.Get<ConsumableResource>("hunger")) &&
        !IsAtMaximum(stats.Get<ConsumableResource>("thirst"))) {
        return;
    }
    const Vector3 forward = FromEuler(character.Rotation()) * Vector3(0, 0, 1);
    character.Hit(_consumableDamage, forward, nullptr, 0, "", "");
    // Health was above zero on entry, so this is the lethal hit; later passes return early and
    // drop nothing more.
    if (health.Amount() <= 0) character.MakeDrop();
}

}  // namespace game
