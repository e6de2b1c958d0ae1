/*
 * Counts the living characters of one avatar among the entity's "characters". It walks the whole
 * collection at every call and keeps no total, so a death shows in the next result.
 */
#include "rules/kinds/CharacterAmounts.h"

#include "actors/Characters.h"

#include <algorithm>

namespace game {

LocationAliveAvatarCountAmount::LocationAliveAvatarCountAmount(const NodePtr& node)
    : Amount(node), _avatar(RawNodeExtension::GetId(node, "avatar", "avatars")) {}

double LocationAliveAvatarCountAmount::Generate(const IEntity* entity, const IArguments*) const {
    const auto isCounted = [&](const CharacterModel* character) {
        return character->AvatarId() == _avatar && !character->IsDead();
    };
    return static_cast<double>(
        std::ranges::count_if(PartOf<Characters>(entity, "characters").Items(), isCounted));
}

}  // namespace game
