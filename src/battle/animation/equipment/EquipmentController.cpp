/*
 * Holds the settings of weapons and tools and the life cycle shared by held equipment. The
 * containers read their references, animation choices, effects and sounds from the template, and
 * OnCreate looks them up for the controller. Init then shows the item and ties it to a stack and a
 * character; Prepare hides it, and Dispose stops its effect before the pool's own cleanup.
 */
#include "battle/animation/equipment/EquipmentController.h"

#include "battle/animation/equipment/WeaponFxControllers.h"
#include "battle/characters/CharacterController.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/animation/Animator.h"
#include "platform/render/scene/TrailRenderer.h"
#include "platform/scene/Fields.h"
#include "ui/effects/SfxControllers.h"

#include <stdexcept>

namespace game {

void WeaponContainer::Read(Fields& fields) {
    // One list serves both normal and sneaking movement, so either field accepts any of these
    // modes.
    const std::initializer_list<std::string_view> movements = {
        "Free", "OneHand", "Rifle", "Heavy", "SneakFree", "SneakRifle", "Piss", "Minigun", "Bow"};
    fields.Get("changeLayerObjects", ChangeLayerObjects);
    fields.Get("leftHand0TargetIK", LeftHand0TargetIK);
    fields.Get("leftHand1TargetIK", LeftHand1TargetIK);
    fields.Get("weaponObject", WeaponObject);
    fields.Choice("attackAnimation", AttackAnimation,
                  {"Fists", "Knife", "OneHand", "TwoHands", "Pistol", "ScoutRifle", "AutoRifle", "Heavy",
                   "Shotgun", "Minigun", "Bow"});
    fields.Choice("movementAnimation", MovementAnimation, movements);
    fields.Choice("sneakAnimation", SneakAnimation, movements);
    fields.Choice("weaponHanding", WeaponHanding, {"Right", "Left"});
    fields.Get("useTargetBloodSfx", UseTargetBloodSfx);
    fields.Get("weaponAnimator", WeaponAnimator);
    fields.Get("startAttackSfx", WeaponStartAttackSfx);
    fields.Get("attackSfx", WeaponAttackSfx);
    fields.Get("hitSfx", WeaponHitSfx);
    fields.Get("breakSfx", WeaponBreakSfx);
    fields.Get("trail", WeaponTrail);
    fields.Get("fxController", WeaponFxController);
    fields.Get("attackSound", AttackSound);
    fields.Get("hitSound", HitSound);
    fields.Get("shell", Shell);
}

void ToolContainer::Read(Fields& fields) {
    fields.Get("leftHand0TargetIK", LeftHand0TargetIK);
    fields.Get("leftHand1TargetIK", LeftHand1TargetIK);
    // Required, unlike the weapon's object above, which may be left out.
    fields.Need("toolObject", ToolObject);
    fields.Choice("workAnimation", WorkAnimation, {"Hatchet", "Pickaxe"});
    fields.Get("workSfx", ToolWorkSfx);
    fields.Get("workSound", WorkSound);
    fields.Get("breakSfx", ToolBreakSfx);
}

void EquipmentController::OnCreate() {
    // The namespace is needed because the member has the same name as the type. Only the weapon's
    // container is mandatory, even for a tool; ToolContainer may stay null and must be checked
    // before use.
    WeaponContainer = Object()->Find<game::WeaponContainer>();
    ToolContainer = Object()->Find<game::ToolContainer>();
    if (!WeaponContainer)
        throw std::runtime_error("the equipment " + Object()->Name() + " has no WeaponContainer");
}

void EquipmentController::Init(GameManager& manager, IInventoryStack* stack,
                               game::CharacterController* characterController, CharacterContainer&,
                               bool isUi) {
    _isUi = isUi;
    Object()->SetActive(true);
    // Runs before the stack and the character are stored, so it cannot rely on either of them.
    InnerInit(manager);
    Stack = stack;
    CharacterController = characterController;
}

void EquipmentController::Prepare() {
    // Keeps the item hidden until Init activates it.
    Object()->SetActive(false);
    PoolItemController::Prepare();
}

void EquipmentController::Dispose() {
    // The container needs no null check because OnCreate throws without one, but the effect is
    // optional.
    if (WeaponContainer->WeaponFxController) WeaponContainer->WeaponFxController->Stop();
    PoolItemController::Dispose();
}

}  // namespace game
