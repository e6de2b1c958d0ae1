#pragma once

#include "platform/base/Vector.h"
#include "rules/requirements/Requirement.h"

namespace game {

// Conditions on who is where. Distances are in units of the world, angles in degrees.

/// The entity is within a radius of a watcher, whose position is in the named arguments.
class RadiusDetectorRequirement : public Requirement {
 public:
    explicit RadiusDetectorRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 protected:
    /// From the watcher to the entity.
    Vector3 Way(const IEntity* entity, const IArguments* arguments) const;
    bool IsNear(Vector3 way) const;

 private:
    std::string _xPositionArgument, _yPositionArgument, _zPositionArgument;
    float _radius;
};

/// It is also inside the watcher's view cone.
class ConeDetectorRequirement : public RadiusDetectorRequirement {
 public:
    explicit ConeDetectorRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _rotationArgument;
    float _angle;  // from edge to edge
};

// The next two ask the location that the argument "location" holds for the first character of an avatar. That
// there is none is an error.

/// The player's character is near it.
class AvatarRadiusDetectorWithPlayer : public Requirement {
 public:
    explicit AvatarRadiusDetectorWithPlayer(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    float _radius;
    std::string _avatarId;
};

/// One of its states is on.
class CharacterStateRequirement : public Requirement {
 public:
    explicit CharacterStateRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _avatarId, _state;
};

/// The location has a character of the avatar, alive or dead.
class CharacterAvatarContainRequirement : public Requirement {
 public:
    explicit CharacterAvatarContainRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _avatar;
};

}  // namespace game
