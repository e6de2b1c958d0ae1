#include "actors/rules/CharacterRequirements.h"

#include "actors/Characters.h"
#include "design/Factory.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IStates.h"

namespace game {
namespace {

/// Null when there is none.
const CharacterModel* FindAvatar(const IEntity* location, const std::string& avatarId) {
    for (const CharacterModel* character : PartOf<Characters>(location, "characters").Items()) {
        if (character->AvatarId() == avatarId) return character;
    }
    return nullptr;
}

const CharacterModel& AvatarIn(const IArguments* arguments, const std::string& avatarId) {
    const IEntity* location = Given(arguments, "location").GetEntity("location");
    if (const CharacterModel* character = FindAvatar(location, avatarId)) return *character;
    throw std::out_of_range("\"" + location->Id() + "\" has no \"" + avatarId + "\"");
}

const Vector3& PositionOf(const IEntity* entity) {
    return PartOf<PrimitiveProperty<Vector3>>(entity, "position").Value();
}

bool IsWithin(Vector3 offset, float radius) { return glm::dot(offset, offset) <= radius * radius; }

}  // namespace

RadiusDetectorRequirement::RadiusDetectorRequirement(const NodePtr& node)
    : Requirement(node),
      _xPositionArgument(Raw::GetString(node, "x_position_argument", "")),
      _yPositionArgument(Raw::GetString(node, "y_position_argument", "")),
      _zPositionArgument(Raw::GetString(node, "z_position_argument", "")),
      _radius(Raw::GetFloat(node, "radius", 0)) {}

Vector3 RadiusDetectorRequirement::WatcherPosition(const IArguments* arguments) const {
    const auto read = [&](const std::string& key) {
        return static_cast<float>(Given(arguments, key).GetDouble(key));
    };
    return {read(_xPositionArgument), read(_yPositionArgument), read(_zPositionArgument)};
}

bool RadiusDetectorRequirement::CheckDistance(Vector3 source, Vector3 target) const {
    return IsWithin(target - source, _radius);
}

bool RadiusDetectorRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    return CheckDistance(WatcherPosition(arguments), PositionOf(entity));
}

ConeDetectorRequirement::ConeDetectorRequirement(const NodePtr& node)
    : RadiusDetectorRequirement(node),
      _rotationArgument(Raw::GetString(node, "rotation_argument", "")),
      _angle(Raw::GetFloat(node, "angle", 0)) {}

bool ConeDetectorRequirement::Check(const IEntity* entity, const IArguments* arguments) const {
    const Vector3 source = WatcherPosition(arguments);
    const Vector3 target = PositionOf(entity);
    if (!CheckDistance(source, target)) return false;
    const auto rotation = static_cast<float>(arguments->GetDouble(_rotationArgument));
    return CheckAngle(source, rotation, target, _angle * 0.5f);
}

bool ConeDetectorRequirement::CheckAngle(Vector3 sourcePosition, float sourceRotation, Vector3 targetPosition,
                                         float halfAngle) {
    const Vector3 offset = targetPosition - sourcePosition;
    if (Length(offset) < 1e-15f) return true;  // a zero vector has no direction
    const Vector3 facing = FromEuler({0, sourceRotation, 0}) * Vector3(0, 0, 1);
    return AngleBetween(facing, offset) <= halfAngle;
}

AvatarRadiusDetectorWithPlayer::AvatarRadiusDetectorWithPlayer(const NodePtr& node)
    : Requirement(node),
      _radius(Raw::GetFloat(node, "radius", 0)),
      _avatarId(Raw::GetId(node, "avatar_id", "avatars")) {}

bool AvatarRadiusDetectorWithPlayer::Check(const IEntity* entity, const IArguments* arguments) const {
    const IEntity& character = PartOf<IEntity>(entity, "character");
    return IsWithin(AvatarIn(arguments, _avatarId).Position() - PositionOf(&character), _radius);
}

CharacterStateRequirement::CharacterStateRequirement(const NodePtr& node)
    : Requirement(node),
      _avatarId(Raw::GetId(node, "avatar_id", "avatars")),
      _state(Raw::GetId(node, "state", "states")) {}

bool CharacterStateRequirement::Check(const IEntity*, const IArguments* arguments) const {
    const IState* state = AvatarIn(arguments, _avatarId).States().Values().Find(_state);
    return state && state->Activated();
}

CharacterAvatarContainRequirement::CharacterAvatarContainRequirement(const NodePtr& node)
    : Requirement(node), _avatar(Raw::GetId(node, "avatar", "avatars")) {}

bool CharacterAvatarContainRequirement::Check(const IEntity* entity, const IArguments*) const {
    return FindAvatar(entity, _avatar) != nullptr;
}

void RegisterCharacterRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, RadiusDetectorRequirement>("radius_detector");
    factory.AddVariant<IRequirement, ConeDetectorRequirement>("cone_detector");
    factory.AddVariant<IRequirement, AvatarRadiusDetectorWithPlayer>("avatar_radius_detector_with_player");
    factory.AddVariant<IRequirement, CharacterStateRequirement>("character_state");
    factory.AddVariant<IRequirement, CharacterAvatarContainRequirement>("character_avatar_contain");
}

}  // namespace game
