/*
 * Opens and closes a doorway's hatch for players nearby. The trigger callbacks keep a list of
 * player triggers in range, and OnFrame reduces that list and the lock to one state, open or
 * closed. A change of that state plays a sound and switches the colliders and the obstacle at
 * once, while the visible turn runs on over the following frames. The hatch counts as locked until
 * SetLocked(false) is called.
 */
#include "builder/scene/structures/BuilderHatchController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "builder/scene/structures/BuilderStructureContainer.h"
#include "platform/base/Math.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

void BuilderHatchController::Read(Fields& fields) {
    Container = fields.Object()->FindAbove<BuilderStructureContainer>();
    fields.Need("openedFront", OpenedFrontRotation);
    fields.Need("openedBack", OpenedBackRotation);
    fields.Get("closed", ClosedRotation);
    fields.Need("speed", Speed);
}

// Changes only the flag and the navigation area. If the hatch is open, the next OnFrame closes it,
// even with a player still in the doorway.
void BuilderHatchController::SetLocked(bool locked) {
    _locked = locked;
    Container->HatchObstacle->SetArea(locked ? NavArea::Blocked : NavArea::Door);
}

void BuilderHatchController::OnTriggerEnter(Collider& other) {
    auto* trigger = other.Object()->Find<DoorTriggerController>();
    // OnFrame calls IsDead through CharacterController without a test of its own, so a trigger
    // without one must not get on the list.
    if (!trigger || !trigger->CharacterController() || trigger->ControllerTag() != "player") return;
    if (std::ranges::count(_charactersNearHatch, trigger) == 0) _charactersNearHatch.emplace_back(trigger);
}

void BuilderHatchController::OnTriggerExit(Collider& other) {
    if (auto* trigger = other.Object()->Find<DoorTriggerController>())
        std::erase(_charactersNearHatch, trigger);
}

void BuilderHatchController::OnFrame() {
    // A player who dies in the doorway never leaves the trigger.
    std::erase_if(_charactersNearHatch, [](const Handle<DoorTriggerController>& it) {
        return !it || it->CharacterController()->IsDead();
    });
    const bool open = !_locked && !_charactersNearHatch.empty();
    if (open != _openedState) {
        _openedState = open;
        if (open) {
            // Points from the first player to arrive towards the hatch. With Forward (0, 0, 1) and
            // the player 2 units behind, it is (0, 0, 2): the angle is 0 and the front rotation is
            // taken. From the other side the angle is 180 and the back rotation is taken. The
            // choice holds until the next opening.
            const Vector3 approach =
                Object()->Position() - _charactersNearHatch.front()->Object()->Position();
            _openedRotation =
                AngleBetween(Object()->Forward(), approach) < 90 ? OpenedFrontRotation : OpenedBackRotation;
        }
        GameManager::Instance().SoundManager->PlaySound(open ? "sounds_builder_door_open"
                                                             : "sounds_builder_door_close");
        ChangeLocked();
    }
    PlayAnimation();
}

void BuilderHatchController::PlayAnimation() {
    const Vector3 target = _openedState ? _openedRotation : ClosedRotation;
    if (_rotation == target) return;
    // The factor 60 makes the step independent of the frame rate: at Speed 3, a frame of 1/30
    // second turns the hatch by 3 * 1/30 * 60 = 6 degrees.
    _rotation = MoveTowards(_rotation, target, Speed * static_cast<float>(Time().delta) * 60);
    Container->HatchTransform->SetLocalEuler(_rotation);
}

// Follows _openedState, not the lock: a hatch that is unlocked but closed blocks as well. It takes
// effect when the state flips, before the hatch has visibly turned.
void BuilderHatchController::ChangeLocked() {
    const bool blocking = !_openedState;
    Container->HatchCollider->SetEnabled(blocking);
    Container->HatchObstacle->SetEnabled(blocking);
    Container->AttackCollider->SetEnabled(blocking);
}

}  // namespace game
