/*
 * Binds the parts of a character template from its scene fields and tells which object carries the
 * visible body. Parts that a CharacterController uses without a null test, such as the mover and
 * the markers, are still read with Get, because a container can also serve a preview that has no
 * such controller.
 */
#include "battle/characters/CharacterContainer.h"

#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/DrawnBody.h"
#include "battle/targeting/CharacterMarkers.h"
#include "location/scene/rendering/effects/CommandBufferPixelate.h"
#include "platform/animation/Animator.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"
#include "ui/effects/SfxControllers.h"

namespace game {

void CharacterContainer::Read(Fields& fields) {
    // Set before the three reads below, so that a template without separate points for death or
    // hits uses its own object for them.
    Transfrom = DeathTransfrom = HitTransfrom = Object();
    fields.Get("transform", Transfrom);
    fields.Get("deathTransform", DeathTransfrom);
    fields.Get("hitTransform", HitTransfrom);
    fields.Need("meshRenderer", MeshRenderer);
    fields.Need("animator", Animator);
    fields.Need("animatorController", AnimatorController);
    fields.Get("combineBodyMesh", CombineBodyMesh);
    fields.Get("combineBodyTexture", CombineBodyTexture);

    // The defaults of BodySize, 0.75 and 0.5, stand for a template that gives no size of its own.
    fields.Get("front", Size.Front);
    fields.Get("side", Size.Side);

    fields.Get("drawnBody", DrawnBody);
    fields.Get("characterMove", CharacterMove);
    fields.Get("useCollider", UseCollider);
    fields.Get("useMarker", UseMarckController);
    fields.Get("enemyMarker", EnemyMarckController);
    fields.Get("doorTrigger", DoorTriggerController);
    fields.Get("inBushVisibleMarker", InBushVisibleMarckController);

    fields.Get("nameTransform", NameTransform);
    fields.Get("textName", TextName);
    fields.Get("neckTransform", NeckTransform);
    fields.Get("miniMapIconLive", MiniMapIconLive);
    fields.Get("miniMapIconLoot", MiniMapIconLoot);
    fields.Get("miniMapIconTombstone", MiniMapIconTombstone);

    fields.Get("blueprintObject", BlueprintObject);
    fields.Get("blueprintAnimator", BlueprintAnimator);
    fields.Get("blueprintDisableTime", BlueprintDisableTime);
    fields.Get("bloodSfx", BloodSfx);
    fields.Get("attackSplashSfx", AttackSplashSfx);
    fields.Get("urineSfx", UrineSfx);
    fields.Get("urineSfxTransform", UrineSfxTransform);
    fields.Get("stinkSfx", StinkSfx);
    fields.Get("urinePixelate", UrinePixelate);
}

// A DrawnBody can be shown at an offset from the root, so code that needs the place where the body
// is seen asks here instead of reading Transfrom.
SceneObject& CharacterContainer::BodyTransform() const {
    return DrawnBody ? *DrawnBody->Object() : *Transfrom;
}

}  // namespace game
