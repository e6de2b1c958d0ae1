/*
 * Answers yes-or-no questions about where characters are, what state they are in and whether they
 * are present. Constructors read the settings from a design node, and Check combines them with the
 * entity and arguments of the moment. The two detectors take the watcher from numeric arguments
 * and measure the entity against it, while the avatar checks share FindAvatar to search a
 * location. The function at the end ties each class to the type name that selects it in a node.
 */
#include "actors/Characters.h"
#include "design/Factory.h"
#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "rules/Arguments.h"
#include "rules/requirements/Requirement.h"
#include "rules/states/States.h"

namespace game {
namespace {

/// Null when there is none.
const CharacterModel* FindAvatar(const IEntity* location, const std::string& avatarId) {
    // The first match in the order of Items wins, even if it is dead; later characters of the same
    // avatar are not looked at.
    for (const CharacterModel* character : PartOf<Characters>(location, "characters").Items()) {
        if (character->AvatarId() == avatarId) return character;
    }
    return nullptr;
}

// Turns a missing avatar into std::out_of_range, so callers can use the reference without a null
// check.
const CharacterModel& AvatarIn(const IArguments* arguments, const std::string& avatarId) {
    const IEntity* location = Given(arguments, "location").GetEntity("location");
    if (const CharacterModel* character = FindAvatar(location, avatarId)) return *character;
    throw std::out_of_range("\"" + location->Id() + "\" has no \"" + avatarId + "\"");
}

const Vector3& PositionOf(const IEntity* entity) {
    return PartOf<PrimitiveProperty<Vector3>>(entity, "position").Value();
}

// Comparing squares avoids a square root, and the border counts as inside. With radius 5 an offset
// of (5, 0, 0) gives 25 <= 25 and passes, while 5.01 gives about 25.1 and fails.
bool IsWithin(Vector3 offset, float radius) { return glm::dot(offset, offset) <= radius * radius; }

// Requirements on the characters of a location. Distances are in world units, angles in degrees.

// The next two test the first character of an avatar in the argument "location", and throw when there is
// none.

/// The entity is within a radius of a watcher, whose position is in the named arguments.
class RadiusDetectorRequirement : public Requirement {
 public:
    // The node holds the names of the arguments, not coordinates, so one requirement can serve
    // many watchers. A missing radius becomes 0, which accepts only a target at the very same
    // position.
    explicit RadiusDetectorRequirement(const NodePtr& node)
        : Requirement(node),
          _xPositionArgument(Raw::GetString(node, "x_position_argument", "")),
          _yPositionArgument(Raw::GetString(node, "y_position_argument", "")),
          _zPositionArgument(Raw::GetString(node, "z_position_argument", "")),
          _radius(Raw::GetFloat(node, "radius", 0)) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        return CheckDistance(WatcherPosition(arguments), PositionOf(entity));
    }

 protected:
    // Shared with the cone detector, so both place the watcher in the same way. Coordinates come
    // in as doubles and are narrowed to float.
    Vector3 WatcherPosition(const IArguments* arguments) const {
        const auto read = [&](const std::string& key) {
            return static_cast<float>(Given(arguments, key).GetDouble(key));
        };
        return {read(_xPositionArgument), read(_yPositionArgument), read(_zPositionArgument)};
    }
    bool CheckDistance(Vector3 source, Vector3 target) const { return IsWithin(target - source, _radius); }

 private:
    std::string _xPositionArgument, _yPositionArgument, _zPositionArgument;
    float _radius;
};

/// It is also inside the watcher's view cone.
class ConeDetectorRequirement : public RadiusDetectorRequirement {
 public:
    explicit ConeDetectorRequirement(const NodePtr& node)
        : RadiusDetectorRequirement(node),
          _rotationArgument(Raw::GetString(node, "rotation_argument", "")),
          _angle(Raw::GetFloat(node, "angle", 0)) {}
    // The radius is tested first, so a target out of range is rejected without any angle work. The
    // full angle is halved because the cone opens equally to both sides: 90 allows 45 degrees
    // either way.
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        const Vector3 source = WatcherPosition(arguments);
        const Vector3 target = PositionOf(entity);
        if (!CheckDistance(source, target)) return false;
        const auto rotation = static_cast<float>(arguments->GetDouble(_rotationArgument));
        return CheckAngle(source, rotation, target, _angle * 0.5f);
    }

 private:
    static bool CheckAngle(Vector3 sourcePosition, float sourceRotation, Vector3 targetPosition,
                           float halfAngle) {
        const Vector3 offset = targetPosition - sourcePosition;
        // A target at the watcher's own position therefore counts as seen, whatever the rotation.
        if (Length(offset) < 1e-15f) return true;  // a zero vector has no direction
        // Rotation 0 looks along +Z and turns about the Y axis, so 90 looks along +X. The angle is
        // measured in three dimensions, so a difference in height counts too. At rotation 0 an
        // offset of (1, 0, 2) is about 26.6 degrees off.
        const Vector3 facing = FromEuler({0, sourceRotation, 0}) * Vector3(0, 0, 1);
        return AngleBetween(facing, offset) <= halfAngle;
    }

    std::string _rotationArgument;
    float _angle;  // the full opening angle
};

/// The player's character is near it.
class AvatarRadiusDetectorWithPlayer : public Requirement {
 public:
    explicit AvatarRadiusDetectorWithPlayer(const NodePtr& node)
        : Requirement(node),
          _radius(Raw::GetFloat(node, "radius", 0)),
          _avatarId(Raw::GetId(node, "avatar_id", "avatars")) {}
    // The entity is the player, whose "character" property leads to the model with the position.
    // The other end is the avatar found in the location, and the order of subtraction does not
    // matter because only the length is used.
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        const IEntity& character = PartOf<IEntity>(entity, "character");
        return IsWithin(AvatarIn(arguments, _avatarId).Position() - PositionOf(&character), _radius);
    }

 private:
    float _radius;
    std::string _avatarId;
};

/// One of its states is active.
class CharacterStateRequirement : public Requirement {
 public:
    explicit CharacterStateRequirement(const NodePtr& node)
        : Requirement(node),
          _avatarId(Raw::GetId(node, "avatar_id", "avatars")),
          _state(Raw::GetId(node, "state", "states")) {}
    // The entity is ignored and may be null; everything comes from the arguments and the settings.
    bool Check(const IEntity*, const IArguments* arguments) const override {
        const IState* state = AvatarIn(arguments, _avatarId).States().Values().Find(_state);
        // A state that the character does not have counts as inactive.
        return state && state->Activated();
    }

 private:
    std::string _avatarId, _state;
};

/// The location has a character of the avatar, alive or dead.
class CharacterAvatarContainRequirement : public Requirement {
 public:
    explicit CharacterAvatarContainRequirement(const NodePtr& node)
        : Requirement(node), _avatar(Raw::GetId(node, "avatar", "avatars")) {}
    // Here the entity is the location itself, so no argument is needed, and a missing avatar is a
    // plain false instead of an exception.
    bool Check(const IEntity* entity, const IArguments*) const override {
        return FindAvatar(entity, _avatar) != nullptr;
    }

 private:
    std::string _avatar;
};

}  // namespace

// The strings are the type names written in design nodes, so renaming one also means changing the
// nodes that use it.
void RegisterCharacterRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, RadiusDetectorRequirement>("radius_detector");
    factory.AddVariant<IRequirement, ConeDetectorRequirement>("cone_detector");
    factory.AddVariant<IRequirement, AvatarRadiusDetectorWithPlayer>("avatar_radius_detector_with_player");
    factory.AddVariant<IRequirement, CharacterStateRequirement>("character_state");
    factory.AddVariant<IRequirement, CharacterAvatarContainRequirement>("character_avatar_contain");
}

}  // namespace game
