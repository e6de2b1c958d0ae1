/*
 * Supplies an amount, configured by a design node, that counts characters, and registers it with
 * the factory under the type name that nodes use.
 */
#include "actors/Characters.h"
#include "design/Factory.h"
#include "rules/amounts/Amount.h"

#include <algorithm>

namespace game {
namespace {

/// The number of living characters of one avatar in a location.
class LocationAliveAvatarCountAmount : public Amount {
 public:
    explicit LocationAliveAvatarCountAmount(const NodePtr& node)
        : Amount(node), _avatar(RawNodeExtension::GetId(node, "avatar", "avatars")) {}
    // The entity is the location. The count is taken afresh at each call, so deaths and arrivals
    // show at once; without a match it is 0.
    double Generate(const IEntity* entity, const IArguments*) const override {
        const auto isCounted = [&](const CharacterModel* character) {
            return character->AvatarId() == _avatar && !character->IsDead();
        };
        return static_cast<double>(
            std::ranges::count_if(PartOf<Characters>(entity, "characters").Items(), isCounted));
    }

 private:
    std::string _avatar;
};

}  // namespace

void RegisterCharacterAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, LocationAliveAvatarCountAmount>("location_alive_avatar_count");
}

}  // namespace game
