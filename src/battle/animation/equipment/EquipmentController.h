#pragma once

#include "app/pools/PoolItemController.h"

#include <string>
#include <vector>

namespace platform {
class Animator;
class TrailRenderer;
}  // namespace platform

namespace game {

class CharacterContainer;
class CharacterController;
class IInventoryStack;
class SfxController;
class WeaponFxController;

/// Path of the template, with an SfxController, that is left behind where an item breaks.
using BreakSfx = std::string;

/// How an item is held and animated as a weapon. Every equipment template has one.
class WeaponContainer : public Component {
 public:
    enum class WeaponAttackAnimation {
        Fists,
        Knife,
        OneHand,
        TwoHands,
        Pistol,
        ScoutRifle,
        AutoRifle,
        Heavy,
        Shotgun,
        Minigun,
        Bow
    };
    /// The values of the animator's "MoveMode".
    enum class WeaponMovementAnimation {
        Free,
        OneHand,
        Rifle,
        Heavy,
        SneakFree,
        SneakRifle,
        Piss,
        Minigun,
        Bow
    };
    enum class EWeaponHanding { Right, Left };

    void Read(Fields& fields) override;

    std::vector<Handle<SceneObject>> ChangeLayerObjects;
    Handle<SceneObject> LeftHand0TargetIK;
    Handle<SceneObject> LeftHand1TargetIK;
    Handle<SceneObject> WeaponObject;  ///< the visible model; fists and teeth have none
    WeaponAttackAnimation AttackAnimation = WeaponAttackAnimation::Fists;
    WeaponMovementAnimation MovementAnimation = WeaponMovementAnimation::Free;
    WeaponMovementAnimation SneakAnimation = WeaponMovementAnimation::SneakFree;
    EWeaponHanding WeaponHanding = EWeaponHanding::Right;
    bool UseTargetBloodSfx = true;
    Handle<Animator> WeaponAnimator;  ///< a bow's string
    Handle<SfxController> WeaponStartAttackSfx;
    Handle<SfxController> WeaponAttackSfx;
    Handle<SfxController> WeaponHitSfx;
    BreakSfx WeaponBreakSfx;
    Handle<TrailRenderer> WeaponTrail;
    Handle<game::WeaponFxController> WeaponFxController;
    // The sounds of those effects. Unlike a weapon view's sounds, which start with the swing, they play at
    // the damage moment whatever the attack speed.
    std::string AttackSound;
    std::string HitSound;
    std::string Shell;  ///< of a thrown weapon: the template with its ThrownShell
};

/// How an item is held and animated as a tool.
class ToolContainer final : public Component {
 public:
    enum class ToolWorkAnimation { Hatchet, Pickaxe };

    void Read(Fields& fields) override;

    Handle<SceneObject> LeftHand0TargetIK;
    Handle<SceneObject> LeftHand1TargetIK;
    Handle<SceneObject> ToolObject;
    ToolWorkAnimation WorkAnimation = ToolWorkAnimation::Hatchet;
    Handle<SfxController> ToolWorkSfx;
    std::string WorkSound;  ///< of each swing as it lands
    BreakSfx ToolBreakSfx;
};

/// A weapon or tool in a character's hand, pooled under the name of its template in templates/equipment.
/// CharacterAnimatorController takes and returns it.
class EquipmentController : public PoolItemController {
 public:
    void OnCreate() override;
    virtual void Init(GameManager& manager, IInventoryStack* stack,
                      game::CharacterController* characterController, CharacterContainer& container,
                      bool isUi);
    void Prepare() override;
    void Dispose() override;

    // Components of the same object.
    Handle<game::WeaponContainer> WeaponContainer;
    Handle<game::ToolContainer> ToolContainer;

    Handle<IInventoryStack> Stack;
    Handle<game::CharacterController> CharacterController;  ///< none in the stats preview

 protected:
    bool _isUi = false;
};

}  // namespace game
