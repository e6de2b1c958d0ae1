#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Animator;
class CapsuleCollider;
class CharacterMover;
class Label;
class SkinnedMeshRenderer;
}  // namespace platform

namespace game {

class CharacterAnimatorController;
class CommandBufferPixelate;
class DoorTriggerController;
class DrawnBody;
class EnemyMarckController;
class InBushVisibleMarckController;
class SfxInstanceController;
class UseMarckController;

/// The ground that a body takes up, from its root, when fighters keep apart.
struct BodySize {
    float Front = 0.75f;  ///< to the tip of its attack
    float Side = 0.5f;
};

/// The parts of a character template. A component of its own, because the character preview of the dialogs
/// has one without a CharacterController.
class CharacterContainer final : public Component {
 public:
    void Read(Fields& fields) override;
    /// Carries the skeleton: the DrawnBody, or else the root.
    SceneObject& BodyTransform() const;

    Handle<SceneObject> Transfrom;       ///< the root transform
    Handle<SceneObject> DeathTransfrom;  ///< the use point of the corpse
    Handle<SceneObject> HitTransfrom;    ///< where blows land
    Handle<SkinnedMeshRenderer> MeshRenderer;
    Handle<platform::Animator> Animator;
    Handle<CharacterAnimatorController> AnimatorController;
    bool CombineBodyMesh = true, CombineBodyTexture = true;
    BodySize Size;

    // Required by a CharacterController.
    Handle<game::DrawnBody> DrawnBody;
    Handle<CharacterMover> CharacterMove;
    Handle<CapsuleCollider> UseCollider;  ///< its radius is that of the character as a use target
    Handle<game::UseMarckController> UseMarckController;
    Handle<game::EnemyMarckController> EnemyMarckController;
    Handle<game::DoorTriggerController> DoorTriggerController;

    // Optional from here on.
    Handle<game::InBushVisibleMarckController> InBushVisibleMarckController;

    Handle<SceneObject> NameTransform;  ///< a world-space canvas with TextName
    Handle<Label> TextName;
    Handle<SceneObject> NeckTransform;  ///< the anchor of the name

    Handle<SceneObject> MiniMapIconLive, MiniMapIconLoot, MiniMapIconTombstone;

    Handle<SceneObject> BlueprintObject;
    Handle<platform::Animator> BlueprintAnimator;
    float BlueprintDisableTime = 1;  ///< seconds

    Handle<SfxInstanceController> BloodSfx, AttackSplashSfx, UrineSfx, StinkSfx;
    Handle<SceneObject> UrineSfxTransform;
    Handle<CommandBufferPixelate> UrinePixelate;
};

}  // namespace game
