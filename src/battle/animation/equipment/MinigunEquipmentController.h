#pragma once

#include "battle/animation/equipment/EquipmentController.h"

namespace game {

class MinigunAttackActionDescription;
class OverheatFxController;
class OverheatInventoryStack;
class RotorRotationFxController;

class MinigunContainer final : public WeaponContainer {
 public:
    void Read(Fields& fields) override;

    Handle<game::OverheatFxController> OverheatFxController;
    Handle<game::RotorRotationFxController> RotorRotationFxController;
};

/// A held minigun. It plays the spin-up and overheat sounds, and lets the stack's rotation and heat decay
/// while no attack drives them.
class MinigunEquipmentController final : public EquipmentController {
 public:
    void Init(GameManager& manager, IInventoryStack* stack, game::CharacterController* characterController,
              CharacterContainer& container, bool isUi) override;
    void Dispose() override;
    void OnFrame() override;

 private:
    void OnStartRotorRotate();
    void OnHeatingStateChange(bool overheatState);
    void UpdateRotation();
    void UpdateHeatEmission();
    /// Plays an entry of the owner's "hit_empty_sounds".
    void PlayWeaponSound(size_t index) const;

    Handle<MinigunContainer> _minigunContainer;
    Handle<OverheatInventoryStack> _overheatStack;
    const MinigunAttackActionDescription* _attackDescription = nullptr;
    bool _init = false;
};

}  // namespace game
