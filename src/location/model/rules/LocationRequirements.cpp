#include "actors/CharacterModel.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "rules/Arguments.h"
#include "rules/requirements/Requirement.h"

#include <algorithm>

namespace game {
namespace {

template <class T>
const T& As(const IEntity* entity) {
    if (const auto* wanted = dynamic_cast<const T*>(entity)) return *wanted;
    throw std::invalid_argument("the requirement needs a " + TypeName<T>());
}

/// The player's character is near the first loot object of an id in the argument "location". It is an error
/// when the location has none.
class LootObjectRadiusDetectorWithPlayer : public Requirement {
 public:
    explicit LootObjectRadiusDetectorWithPlayer(const NodePtr& node)
        : Requirement(node),
          _radius(Raw::GetFloat(node, "radius", 0)),
          _lootObjectId(Raw::GetId(node, "loot_object_id", "loot_objects")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        const auto& character = PartOf<CharacterModel>(entity, "character");
        const auto& location = As<LocationModel>(Given(arguments, "location").GetEntity("location"));
        const std::vector<LootObjectModel*> found = location.LootObjects()[_lootObjectId];
        if (found.empty())
            throw std::out_of_range("\"" + location.Id() + "\" has no \"" + _lootObjectId + "\"");
        const Vector3 offset = found.front()->Position() - character.Position();
        return glm::dot(offset, offset) <= _radius * _radius;
    }

 private:
    float _radius;
    std::string _lootObjectId;
};

/// The entity is a location whose trigger is set.
class TriggerLocationRequirement : public Requirement {
 public:
    explicit TriggerLocationRequirement(const NodePtr& node)
        : Requirement(node), _triggerId(Raw::GetString(node, "trigger_id", "")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return As<LocationModel>(entity).CheckTrigger(_triggerId);
    }

 private:
    std::string _triggerId;
};

/// In-bush requirement: the entity is a character that stands in a bush.
class InBushRequiremenet : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments*) const override {
        const auto* character = dynamic_cast<const CharacterModel*>(entity);
        return character && !character->BushState().Bushes().empty();
    }
};

/// The player's character stands in a bush, whatever the entity.
class PlayerInBushRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity*, const IArguments*) const override {
        return !PartOf<CharacterModel>(GameContext::Current().Player(), "character")
                    .BushState()
                    .Bushes()
                    .empty();
    }
};

/// The entity and the argument "owner" are characters that share a bush.
class EntityAndOwnerInBushRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        const auto bushes = As<CharacterModel>(entity).BushState().Bushes();
        const auto ownerBushes =
            As<CharacterModel>(Given(arguments, "owner").GetEntity("owner")).BushState().Bushes();
        return std::ranges::find_first_of(bushes, ownerBushes) != bushes.end();
    }
};

}  // namespace

void RegisterLocationRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, LootObjectRadiusDetectorWithPlayer>(
        "loot_object_radius_detector_with_player");
    factory.AddVariant<IRequirement, TriggerLocationRequirement>("trigger_location");
    factory.AddVariant<IRequirement, InBushRequiremenet>("in_bush");
    factory.AddVariant<IRequirement, PlayerInBushRequirement>("player_in_bush");
    factory.AddVariant<IRequirement, EntityAndOwnerInBushRequirement>("entity_and_owner_in_bush");
}

}  // namespace game
