#pragma once

#include "battle/animation/ragdoll/CharacterRagdollLimb.h"
#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/scene/SceneObject.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Animator;
class RigidBody;
}  // namespace platform

namespace game {

class CharacterContainer;
class CharacterController;
class DeathAnimationView;
class EquipmentController;
class GameManager;
class IInventoryStack;
class ThrownShell;

/// Turns game events into animation: sets the animator's parameters, puts weapon and tool into the hands,
/// drives hand IK and the hit reaction, and switches to the ragdoll on death. Every character template has
/// one; its owner (the character view or the stats preview) calls Init before anything else.
///
/// An action starts with its own trigger plus "ActionProcess". The state machine tags the playing clip
/// "ActionProcess" and the pose held afterwards "ActionIdle"; "ActionStop" leaves both.
class CharacterAnimatorController : public Component {
 public:
    static constexpr float RagdollFreezeTime = 7;

    void Read(Fields& fields) override;
    void OnLateFrame() override;
    void Init();
    bool IsInited() const { return _manager != nullptr; }

    // Actions.
    /// `actionParam` is the AnimatorId of a trigger. Starting the running action again restarts its clip.
    void StartAction(int actionParam, int index, float speed);
    void StopActionStance();
    bool IsStateTag(int stateTag, bool checkCurrent, bool checkNext) const;
    void ShowEmotion(int index);
    void UseContainer();
    void TakeShower();
    void UseTerminal();
    void Build();
    void Piss();
    void UpdatePiss();
    void StopPiss();
    void Stink(bool value);

    // Attacks. The hit state selects the variant of the clip.
    void SetAttackSpeed(float speed) { _attackSpeed = speed; }
    void Attack(int hitState);
    void StartOverchargeAnimation(int hitState);
    void FireRangeAttackAnimation(int hitState);
    void FullStopRangeAttackAnimation(int hitState);
    void StopBowAttackAnimation(int hitState);
    void StopOverchargedRangeAttackAnimation();
    void StopRangeAttackAnimation();
    void StopAnyAttackAnimation();

    // Gathering.
    void SetGatherSpeed(float speed) { _gatherSpeed = speed; }
    void Gather();

    // Movement. Modes are values of WeaponMovementAnimation.
    /// The speed, in units a second, that a move speed of 1 stands for.
    void SetFullSpeed(float speed) { _fullSpeed = speed; }
    void SetMoveSpeed(float speed);
    void SetBootsSpeed(float speed);
    void SetPissMode(bool value);
    void SetSneakMode(bool value);
    /// The modes used while no weapon is held.
    void SetMoveModes(int normal, int sneak);
    void UpdateMovementMode();
    void ChangeMovementMode(int mode);

    // Held items. Keys name pools of the Object cache; an empty key empties the hand.
    void SetWeapon(std::string_view key, CharacterController* characterController, IInventoryStack* stack,
                   bool isUi);
    void SetTool(std::string_view key, CharacterController* characterController = nullptr,
                 IInventoryStack* stack = nullptr);
    void ActivateWeapon(bool active);
    void ActivateTool(bool active);
    void SetVisible(bool value);
    void SwitchTool(bool useTool);
    EquipmentController* CurrentWeapon() const;
    void SetWeaponIK();
    void SetLeftHandTransformIK(SceneObject* hand0, SceneObject* hand1);

    // Effects.
    void PlayWeaponSfx(CharacterController* target, bool blankShot);
    void PlayToolSfx();
    /// Launches the held weapon's shell at a point; null for a weapon that is not thrown.
    ThrownShell* ThrowWeapon(Vector3 target, float duration);
    void BreakWeapon(SceneObject* locationTransform);
    void BreakTool(SceneObject* locationTransform);
    void WeaponTrailsOn();
    void WeaponTrailsOff(float fadeTime);
    /// `direction` points from the attacker to this character.
    void StartHitReaction(Vector3 direction);

    // Death.
    /// Without a view the body just collapses.
    virtual void PlayDeath(const DeathAnimationView* view);
    void SetRagdoll(bool ragdoll, const DeathAnimationView* view);
    /// Forces are in the character's space, per unit of mass. Missing entries count as zero and not cut.
    void SetRagdoll(bool ragdoll, std::span<const Vector3> forces, const std::vector<bool>& cutLimbs);
    /// Switches the ragdoll's bodies, colliders and joints.
    void SetRigActive(bool active);
    void CallRagdollFreezed() { OnRagdollFreezed.Raise(); }

    /// Raised when the ragdoll starts (not when it freezes): from then on nothing should follow a bone.
    Event<> OnRagdollFreezed;

    // Template wiring.
    Handle<game::CharacterContainer> CharacterContainer;
    Handle<SceneObject> SpineTransform;
    Handle<SceneObject> RightHandTransform;
    Handle<SceneObject> LeftHandTransform;
    Handle<SceneObject> RightPalmTransform;  ///< holds the arrow while a bow is drawn
    Handle<SceneObject> BackTransform;       ///< carries the quiver
    bool RigActive = false;
    Handle<SceneObject> CutLimbsContainer;
    int ControlledRagdollCount = 11;
    /// Built by Init from the model: head, spine, pelvis, left and right arm and forearm, left and right
    /// thigh and shin, then the remaining bodies.
    std::vector<Handle<RigidBody>> Ragdoll;
    /// Head, left arm, right arm, left leg, right leg.
    std::vector<CharacterRagdollLimb> Limbs;

 protected:
    Animator& GetAnimator() const;

 private:
    bool IsInAction() const;
    void StartEmptyHanded(int actionParam, int index = 0);
    /// False when the weapon has no animator of its own.
    bool TriggerWeaponAnimator(int trigger);
    EquipmentController* TakeItem(std::string_view key, CharacterController* characterController,
                                  IInventoryStack* stack, bool isUi);
    Vector3 HitPoint() const;
    void PlaySound(const std::string& name) const;
    Quaternion GetGyroGravity();
    void OnAnimatorIK();
    void OnClipEvent(const std::string& name);
    void UpdateHitReaction(float delta);
    void UpdateHitFlash(float delta);
    void UpdateBlueprint(float delta);

    void InitRagdoll();
    void UpdateRagdoll(float delta);
    Routine PlayDeathAnimation(const DeathAnimationView* view);

    GameManager* _manager = nullptr;
    float _fullSpeed = 4;
    float _attackSpeed = 1;
    float _gatherSpeed = 1;
    int _currentActionParam = 0;  // 0: no action pose
    int _currentBowAction = 0;
    Handle<SceneObject> _leftHand0TransformIK;
    Handle<SceneObject> _leftHand1TransformIK;
    Vector3 _hitVector{0, 0, 0};  // degrees
    Vector3 _hitVectorLerp{0, 0, 0};
    float _hitFlash = 0;  // 1 at the hit, then falling to 0

    bool _blueprintEnabled = false;
    bool _blueprintDisable = false;  // closing
    float _blueprintDisableTimer = 0;

    int _moveModeNormal = 0;
    int _moveModeSneak = 0;
    bool _pissMode = false;
    bool _sneakMode = false;

    bool _aimsStream = false;
    Vector3 _gyroGravityOrigin{0, 0, 0};
    float _pissPowerOrigin = 0;
    Quaternion _gyroGravity = NoRotation;

    Handle<EquipmentController> _weaponController;
    Handle<EquipmentController> _toolController;
    std::string _weaponKey;
    std::string _toolKey;
    bool _visible = true;
    int _uiLayer = 0;
    int _dynamicLayer = 0;

    std::vector<Handle<SceneObject>> _controlledBones;  // the template's order of the first bodies
    bool _ragdollEnabled = false;
    bool _ragdollFreezed = false;
    float _ragdollTimer = 0;
};

/// For characters that die by a clip instead of a ragdoll.
class CharacterDeathAnimatorController final : public CharacterAnimatorController {
 public:
    void Read(Fields& fields) override;
    void PlayDeath(const DeathAnimationView* view) override;

 private:
    std::string _deathTrigger;
};

}  // namespace game
