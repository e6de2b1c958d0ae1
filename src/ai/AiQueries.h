#pragma once

#include "actors/Characters.h"
#include "location/model/LocationModel.h"
#include "platform/base/math/Heading.h"
#include "world/player/Player.h"

#include <limits>
#include <span>

namespace game {

class LocationDescription;
class IInventoryStack;
class ResourceObjectModel;

// What behaviours, conditions and tree nodes ask about the world around their owner.

/// The owner's target, dead or alive. Null when it has none or the target has left the location.
CharacterModel* GetTarget(Player& player, LocationModel& location, const CharacterModel& owner);

bool InWeaponRange(const CharacterModel& owner, const CharacterModel& target);

/// The nearest character other than the owner that `accepts`; null when there is none. Of equally near ones
/// the first of the location wins, and the player's character comes last.
template <class Filter>
CharacterModel* FindClosestCharacter(Player& player, LocationModel& location, const CharacterModel& owner,
                                     Filter accepts) {
    CharacterModel* closest = nullptr;
    double closestDistance = std::numeric_limits<double>::max();
    const auto consider = [&](CharacterModel& candidate) {
        if (&candidate == &owner || !accepts(candidate)) return;
        const double distance = SqrDistance(owner.Position(), candidate.Position());
        if (distance >= closestDistance) return;
        closest = &candidate;
        closestDistance = distance;
    };
    for (CharacterModel* candidate : location.Characters().Items()) consider(*candidate);
    consider(player.Character());
    return closest;
}

bool HasAvatar(const CharacterModel& character, std::span<const std::string> avatarIds);
/// The characters of these avatars, dead ones too: the player's first, then those of the location.
std::vector<const CharacterModel*> FindAvatars(Player& player, LocationModel& location,
                                               std::span<const std::string> avatarIds);

Vector3 ClampToPlayableArea(const LocationDescription& area, Vector3 point);

/// The nearest resource object of these kinds that is not exhausted; null when there is none.
ResourceObjectModel* FindClosestResource(LocationModel& location, Vector3 position,
                                         std::span<const std::string> resourceIds);

struct CarriedStack {
    Inventories* inventories = nullptr;
    IInventoryStack* stack = nullptr;
};
/// The first stack of the item with at least `minAmount` units, equipment before bags; empty when there is
/// none.
CarriedStack FindCarried(const CharacterModel& owner, std::string_view itemId, int minAmount);

}  // namespace game
