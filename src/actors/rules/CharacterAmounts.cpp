#include "actors/rules/CharacterAmounts.h"

#include "actors/Characters.h"
#include "design/Factory.h"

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

void RegisterCharacterAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, LocationAliveAvatarCountAmount>("location_alive_avatar_count");
}

}  // namespace game
