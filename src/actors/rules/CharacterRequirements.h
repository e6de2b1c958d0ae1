#pragma once

#include "platform/base/Vector.h"
#include "rules/requirements/Requirement.h"

namespace game {

// Requirements on the characters of a location. Distances are in world units, angles in degrees.

/// The entity is within a radius of a watcher, whose position is in the named arguments.
class RadiusDetectorRequirement : public Requirement {
 public:
    explicit RadiusDetectorRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 protected:
    Vector3 WatcherPosition(const IArguments* arguments) const;
    bool CheckDistance(Vector3 source, Vector3 target) const;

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
    static bool CheckAngle(Vector3 sourcePosition, float sourceRotation, Vector3 targetPosition,
                           float halfAngle);

    std::string _rotationArgument;
    float _angle;  // the full opening angle
};

// The next two test the first character of an avatar in the argument "location", and throw when there is
// none.

/// The player's character is near it.
class AvatarRadiusDetectorWithPlayer : public Requirement {
 public:
    explicit AvatarRadiusDetectorWithPlayer(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    float _radius;
    std::string _avatarId;
};

/// One of its states is active.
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
