#include "world/systems/ConsumableSystem.h"

#include "platform/base/Math.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

bool IsUnbearable(ConsumableResource& need) { return need.IsRunning() && need.Amount() == need.Maximum(); }

}  // namespace

void ConsumableSystem::UpdateItem(CharacterModel& character, double) {
    const IResourceCollection& stats = character.Stats();
    IResource& health = stats["health"];
    if (health.Amount() <= 0) return;
    // Both at once hurt no more than one of them.
    if (!IsUnbearable(stats.Get<ConsumableResource>("hunger")) &&
        !IsUnbearable(stats.Get<ConsumableResource>("thirst"))) {
        return;
    }
    const Vector3 forward = FromEuler(character.Rotation()) * Vector3(0, 0, 1);
    character.Hit(_consumableDamage, forward, nullptr, 0, "", "");
    if (health.Amount() <= 0) character.MakeDrop();
}

}  // namespace game
