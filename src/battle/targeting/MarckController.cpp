/*
 * Passes the trigger events of the marker's object on to subscribers while Inited is set; Dispose
 * clears that flag and the subscribers, so later physics events reach nobody.
 */
#include "battle/targeting/MarckController.h"

#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/scene/Fields.h"

namespace game {

void MarckController::Read(Fields& fields) {
    fields.Get("collider", Container.Collider);
    fields.Get("colliderUse", Container.ColliderUse);
}

void MarckController::OnTriggerEnter(Collider& other) {
    if (Inited) TriggerEnter.Raise(other);
}

void MarckController::OnTriggerExit(Collider& other) {
    if (Inited) TriggerExit.Raise(other);
}

void MarckController::Dispose() {
    Inited = false;
    TriggerEnter.Clear();
    TriggerExit.Clear();
}

}  // namespace game
