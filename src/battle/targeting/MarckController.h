#pragma once

#include "platform/base/Event.h"
#include "ui/ControllerBase.h"

namespace platform {
class CapsuleCollider;
}

namespace game {

/// Both colliders are triggers on the marker's own object. Only the player's character needs a zone, and only
/// the others need to be found.
struct TargetCheckerContainer {
    Handle<CapsuleCollider> Collider;        ///< the zone in which targets are collected
    Handle<platform::Collider> ColliderUse;  ///< by which the zones of others find this marker
};

/// Base of a character's target markers: forwards the trigger events of its zone to a target checker.
class MarckController : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnTriggerEnter(platform::Collider& other) override;
    void OnTriggerExit(platform::Collider& other) override;
    void Dispose() override;

    TargetCheckerContainer Container;
    Event<platform::Collider&> TriggerEnter, TriggerExit;
    bool Inited = false;
};

}  // namespace game
