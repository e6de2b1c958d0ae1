#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"

#include <string>

namespace platform {
class Collider;
class NavMeshObstacle;
class SceneObject;
}  // namespace platform

namespace game {

class CharacterModel;

/// Something in a location that the player can use or attack. Implemented by a component on the object whose
/// collider the player's trigger zones meet.
class ITargetController {
 public:
    virtual ~ITargetController() = default;

    /// Raised by the target when it goes away.
    Event<ITargetController&> OnDestroyObject;

    /// It can be used or attacked now.
    virtual bool CheckUse() const = 0;
    /// Subtracted from distances, and the scale of the ground marker.
    virtual float Radius() const = 0;
    /// The kind of target, by which the HUD chooses its use behaviour.
    virtual const std::string& ControllerTag() const = 0;
    /// Where distances are measured to.
    virtual SceneObject* Transform() const = 0;
    /// Where the ground marker is placed.
    virtual SceneObject* MarkerTransform() const { return Transform(); }
};

class IUseTargetController : public ITargetController {
 public:
    /// What the approach is measured to.
    virtual platform::Collider* Collider() const = 0;
    /// Null when it has none.
    virtual NavMeshObstacle* Obstacle() const = 0;
};

class IEnemyTargetController : public ITargetController {
 public:
    virtual game::CharacterModel* CharacterModel() const = 0;
    /// It can be attacked, but nothing invites the player to, and the automatic mode spares it.
    bool IsFriend() const { return ControllerTag() == "friend"; }
};

/// Implemented by the door trigger that every character carries: how a trigger zone learns who entered it.
class ICharacterTrigger {
 public:
    virtual ~ICharacterTrigger() = default;
    /// Null before the character's view is initialised.
    virtual game::CharacterModel* CharacterModel() const = 0;
};

}  // namespace game
