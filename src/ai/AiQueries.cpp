/*
 * Answers what an AI character needs to know about its surroundings: its target, reach, nearby
 * characters, resources and carried items. The functions keep no state and hand out pointers to
 * objects that the location, the player or an inventory holds. The player's character is looked up
 * apart from the location's characters, so searches that should find it have to name it
 * explicitly.
 */
#include "ai/AiQueries.h"

#include "actors/weapons/WeaponDescription.h"
#include "inventory/Inventories.h"
#include "location/model/LocationDescription.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/base/Math.h"

#include <algorithm>

namespace game {

CharacterModel* GetTarget(Player& player, LocationModel& location, const CharacterModel& owner) {
    // The player flag goes first: while it is set, the stored index is not looked at.
    if (owner.Ai().TargetPlayer()) return &player.Character();
    const std::string& index = owner.Ai().TargetIndex();
    return index.empty() ? nullptr : location.Characters().GetItem(index);
}

Vector3 ClampToPlayableArea(const LocationDescription& area, Vector3 point) {
    // The height is dropped, so the result lies at y = 0 whatever the point's own y was.
    return {std::clamp(point.x, area.MinBorderX(), area.MaxBorderX()), 0,
            std::clamp(point.z, area.MinBorderZ(), area.MaxBorderZ())};
}

bool InWeaponRange(const CharacterModel& owner, const CharacterModel& target) {
    const float range = owner.Weapon().GetAttackRange(target.AvatarId());
    // Comparing squares saves the root. The limit is inclusive: a range of 3 reaches a target
    // whose squared distance is 9.
    return range * range >= SqrDistance(owner.Position(), target.Position());
}

bool HasAvatar(const CharacterModel& character, std::span<const std::string> avatarIds) {
    return std::ranges::find(avatarIds, character.AvatarId()) != avatarIds.end();
}

std::vector<const CharacterModel*> FindAvatars(Player& player, LocationModel& location,
                                               std::span<const std::string> avatarIds) {
    std::vector<const CharacterModel*> found;
    if (HasAvatar(player.Character(), avatarIds)) found.push_back(&player.Character());
    for (const CharacterModel* character : location.Characters().Items()) {
        if (HasAvatar(*character, avatarIds)) found.push_back(character);
    }
    return found;
}

ResourceObjectModel* FindClosestResource(LocationModel& location, Vector3 position,
                                         std::span<const std::string> resourceIds) {
    ResourceObjectModel* closest = nullptr;
    float closestDistance = 0;
    for (ResourceObjectModel* resource : location.ResourceObjects().Items()) {
        if (resource->Amount() < 1 || std::ranges::count(resourceIds, resource->Id()) == 0) continue;
        const float distance = Distance(position, resource->Position());
        // Of equally near resources the first in the location's order stays.
        if (closest && distance >= closestDistance) continue;
        closest = resource;
        closestDistance = distance;
    }
    return closest;
}

// Stacks are judged one by one and not added up: two stacks of 3 do not satisfy a minimum of 5.
CarriedStack FindCarried(const CharacterModel& owner, std::string_view itemId, int minAmount) {
    for (Inventories* inventories : {&owner.Equip(), &owner.Inventories()}) {
        for (const auto& part : inventories->InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                // An empty cell has to be skipped before its stack is dereferenced below.
                if (cell->IsEmpty()) continue;
                IInventoryStack* stack = cell->Stack();
                if (stack->Id() == itemId && stack->GetAmount() >= minAmount) return {inventories, stack};
            }
        }
    }
    return {};
}

}  // namespace game
