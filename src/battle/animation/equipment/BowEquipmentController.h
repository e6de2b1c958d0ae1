#pragma once

#include "battle/animation/equipment/EquipmentController.h"

namespace game {

class DurabilityInventoryStack;
class FollowObject;

class BowContainer final : public WeaponContainer {
 public:
    void Read(Fields& fields) override;

    Handle<game::FollowObject> FollowObject;  ///< keeps the quiver on the archer's back
    Handle<SceneObject> MaxArrows;
    Handle<SceneObject> HalfArrows;
    Handle<SceneObject> MinArrows;
};

/// A held bow. Its quiver shows the durability as three bundles of arrows.
class BowEquipmentController final : public EquipmentController {
 public:
    void Init(GameManager& manager, IInventoryStack* stack, game::CharacterController* characterController,
              CharacterContainer& container, bool isUi) override;
    void Dispose() override;

 private:
    void OnDurabilityChanged(DurabilityInventoryStack& stack, int oldDurability, int newDurability);

    Handle<BowContainer> _bowContainer;
    Handle<DurabilityInventoryStack> _stack;
};

}  // namespace game
