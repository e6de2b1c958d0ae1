/*
 * Ties a held minigun to the overheat stack it fires from. Init subscribes to the stack's events
 * and starts the rotor and heat effects on that same stack. From then on the stack's rotation and
 * temperature feed the effects, while its rotor start and overheat events may play a sound through
 * the owner. In frames without an active attack, OnFrame has the stack update both values. Dispose
 * undoes the connections, and _init records whether there are any.
 */
#include "battle/animation/equipment/MinigunEquipmentController.h"

#include "actors/CharacterModel.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/GameManager.h"
#include "battle/animation/equipment/WeaponFxControllers.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "platform/scene/Fields.h"

#include <stdexcept>

namespace game {
namespace {

// Positions in the weapon view's HitEmptySounds. PlayWeaponSound stays silent if the list is too
// short for one.
constexpr size_t OverheatSound = 1;
constexpr size_t SpinUpSound = 2;

}  // namespace

void MinigunContainer::Read(Fields& fields) {
    WeaponContainer::Read(fields);
    fields.Need("overheatFxController", OverheatFxController);
    fields.Need("rotorRotationFxController", RotorRotationFxController);
}

void MinigunEquipmentController::Init(GameManager& manager, IInventoryStack* stack,
                                      game::CharacterController* characterController,
                                      CharacterContainer& container, bool isUi) {
    EquipmentController::Init(manager, stack, characterController, container, isUi);
    _minigunContainer = dynamic_cast<MinigunContainer*>(WeaponContainer.Get());
    if (!_minigunContainer) throw std::runtime_error("the minigun " + Key() + " has no MinigunContainer");
    // The timings come from the entry "minigun" whatever this item's own key is, so all templates
    // that use this controller share them.
    _attackDescription = dynamic_cast<const MinigunAttackActionDescription*>(
        &manager.References().Weapons()["minigun"].AttackActionDescription());
    if (!_attackDescription) throw std::runtime_error("the weapon \"minigun\" has no minigun attack");

    _overheatStack = dynamic_cast<OverheatInventoryStack*>(stack);
    // With another kind of stack, or none, _init stays false, and OnFrame and Dispose then skip
    // all work on the heat and the rotor.
    if (!_overheatStack) return;
    _init = true;
    _overheatStack->OnHeatingChangeState.Add<&MinigunEquipmentController::OnHeatingStateChange>(this);
    _overheatStack->OnStartRotorRotate.Add<&MinigunEquipmentController::OnStartRotorRotate>(this);
    _minigunContainer->RotorRotationFxController->Init(*_attackDescription, *_overheatStack);
    _minigunContainer->OverheatFxController->Init(*_attackDescription, *_overheatStack);
}

void MinigunEquipmentController::Dispose() {
    EquipmentController::Dispose();
    // The flag is cleared as it is tested, so each successful Init is undone once.
    if (!std::exchange(_init, false)) return;
    _minigunContainer->RotorRotationFxController->Dispose();
    _minigunContainer->OverheatFxController->Dispose();
    if (!_overheatStack) return;
    _overheatStack->OnHeatingChangeState.Remove<&MinigunEquipmentController::OnHeatingStateChange>(this);
    _overheatStack->OnStartRotorRotate.Remove<&MinigunEquipmentController::OnStartRotorRotate>(this);
}

void MinigunEquipmentController::OnFrame() {
    if (!_init || !_overheatStack || _overheatStack->AttackActionActive()) return;
    UpdateRotation();
    UpdateHeatEmission();
}

void MinigunEquipmentController::UpdateRotation() {
    _overheatStack->UpdateCurrentRotation(Manager().TsNow(), _attackDescription->RotorStartTime());
}

void MinigunEquipmentController::UpdateHeatEmission() {
    _overheatStack->UpdateCurrentTemperature(Manager().TsNow(), _attackDescription->OverheatTime());
}

void MinigunEquipmentController::OnStartRotorRotate() {
    if (_isUi || !CharacterController) return;
    // Rotation counts up towards RotorStartTime, so 0.3 is no fraction: with a start time of 1.5
    // it is a fifth of the way. A rotor that still turns faster, or an owner on the move, starts
    // without the sound.
    if (_overheatStack->Rotation() <= 0.3 && CharacterController->Model().CurrentSpeed() <= 0.01)
        PlayWeaponSound(SpinUpSound);
}

void MinigunEquipmentController::OnHeatingStateChange(bool overheatState) {
    if (overheatState && !_isUi && CharacterController) PlayWeaponSound(OverheatSound);
}

void MinigunEquipmentController::PlayWeaponSound(size_t index) const {
    // The view is that of the weapon the owner's model holds now. Callers check
    // CharacterController first, as it is empty in the stats preview.
    const WeaponView& view = Manager().References().WeaponViews()[CharacterController->Model().Weapon().Id()];
    if (index < view.HitEmptySounds().size()) CharacterController->PlaySound(view.HitEmptySounds()[index]);
}

}  // namespace game
