#include "location/model/rules/LocationRequirements.h"

#include "actors/CharacterModel.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "rules/Arguments.h"

#include <algorithm>

namespace game {
namespace {

template <class T>
const T& As(const IEntity* entity) {
    if (const auto* wanted = dynamic_cast<const T*>(entity)) return *wanted;
    throw std::invalid_argument("the requirement needs a " + TypeName<T>());
}

}  // namespace

LootObjectRadiusDetectorWithPlayer::LootObjectRadiusDetectorWithPlayer(const NodePtr& node)
    : Requirement(node),
      _radius(Raw::GetFloat(node, "radius", 0)),
      _lootObjectId(Raw::GetId(node, "loot_object_id", "loot_objects")) {}

bool LootObjectRadiusDetectorWithPlayer::Check(const IEntity* entity, const IArguments* arguments) const {
    const auto& character = PartOf<CharacterModel>(entity, "character");
    const auto& location = As<LocationModel>(Given(arguments, "location").GetEntity("location"));
    const std::vector<LootObjectModel*> found = location.LootObjects()[_lootObjectId];
    if (found.empty()) throw std::out_of_range("\"" + location.Id() + "\" has no \"" + _lootObjectId + "\"");
    const Vector3 offset = found.front()->Position() - character.Position();
    return glm::dot(offset, offset) <= _radius * _radius;
}

TriggerLocationRequirement::TriggerLocationRequirement(const NodePtr& node)
    : Requirement(node), _triggerId(Raw::GetString(node, "trigger_id", "")) {}

bool TriggerLocationRequirement::Check(const IEntity* entity, const IArguments*) const {
    return As<LocationModel>(entity).CheckTrigger(_triggerId);
}

bool InBushRequiremenet::Check(const IEntity* entity, const IArguments*) const {
    const auto* character = dynamic_cast<const CharacterModel*>(entity);
    return character && !character->BushState().Bushes().empty();
}

bool PlayerInBushRequirement::Check(const IEntity*, const IArguments*) const {
    return !PartOf<CharacterModel>(GameContext::Current().Player(), "character").BushState().Bushes().empty();
}

bool EntityAndOwnerInBushRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    const auto bushes = As<CharacterModel>(entity).BushState().Bushes();
    const auto ownerBushes =
        As<CharacterModel>(Given(arguments, "owner").GetEntity("owner")).BushState().Bushes();
    return std::ranges::find_first_of(bushes, ownerBushes) != bushes.end();
}

void RegisterLocationRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, LootObjectRadiusDetectorWithPlayer>(
        "loot_object_radius_detector_with_player");
    factory.AddVariant<IRequirement, TriggerLocationRequirement>("trigger_location");
    factory.AddVariant<IRequirement, InBushRequiremenet>("in_bush");
    factory.AddVariant<IRequirement, PlayerInBushRequirement>("player_in_bush");
    factory.AddVariant<IRequirement, EntityAndOwnerInBushRequirement>("entity_and_owner_in_bush");
}

}  // namespace game
