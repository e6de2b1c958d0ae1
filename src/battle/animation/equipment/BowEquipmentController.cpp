/*
 * Runs the quiver of a held bow: Init hangs it on the character's back and follows the stack's
 * durability, hiding bundles of arrows as it falls, and Dispose undoes both links.
 */
#include "battle/animation/equipment/BowEquipmentController.h"

#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterContainer.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "platform/scene/Fields.h"
#include "ui/follow/Followers.h"

#include <stdexcept>

namespace game {

void BowContainer::Read(Fields& fields) {
    WeaponContainer::Read(fields);
    fields.Need("followObject", FollowObject);
    fields.Need("maxArrows", MaxArrows);
    fields.Need("halfArrows", HalfArrows);
    fields.Need("minArrows", MinArrows);
}

void BowEquipmentController::Init(GameManager& manager, IInventoryStack* stack,
                                  game::CharacterController* characterController,
                                  CharacterContainer& container, bool isUi) {
    EquipmentController::Init(manager, stack, characterController, container, isUi);
    _bowContainer = dynamic_cast<BowContainer*>(WeaponContainer.Get());
    if (!_bowContainer) throw std::runtime_error("the bow " + Key() + " has no BowContainer");
    _bowContainer->FollowObject->Target = container.AnimatorController->BackTransform;
    // Bundles hidden during an earlier use must come back, since the durability handler only ever
    // hides them.
    _bowContainer->MaxArrows->SetActive(true);
    _bowContainer->HalfArrows->SetActive(true);
    _bowContainer->MinArrows->SetActive(true);

    _stack = dynamic_cast<DurabilityInventoryStack*>(stack);
    if (!_stack) return;  // an avatar's default weapon has no stack
    _stack->DurabilityChanged.Add<&BowEquipmentController::OnDurabilityChanged>(this);
    // Called by hand once, so that a bow that is already worn starts with the right bundles.
    OnDurabilityChanged(*_stack, 0, _stack->Durability());
}

void BowEquipmentController::OnDurabilityChanged(DurabilityInventoryStack& stack, int, int newDurability) {
    // With a maximum of 100, integer division gives 66 and 33: the first bundle goes at 66 or
    // less, the second at 33 or less. The last one stays.
    if (2 * stack.MaxDurability() / 3 >= newDurability) _bowContainer->MaxArrows->SetActive(false);
    if (stack.MaxDurability() / 3 >= newDurability) _bowContainer->HalfArrows->SetActive(false);
}

void BowEquipmentController::Dispose() {
    if (_bowContainer) _bowContainer->FollowObject->ResetFollow();
    // The subscription holds a pointer to this controller, so it must end before the stack is
    // forgotten.
    if (_stack) _stack->DurabilityChanged.Remove<&BowEquipmentController::OnDurabilityChanged>(this);
    _stack = nullptr;
    EquipmentController::Dispose();
}

}  // namespace game
