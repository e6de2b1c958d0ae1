/*
 * Drives a character's animator and the items in its hands: starts and stops actions, swaps pooled
 * weapons and tools, plays their effects and adjusts the pose. Actions go through StartAction,
 * which keeps the trigger in _currentActionParam; StopActionStance clears it and brings the weapon
 * back. The left-hand targets are chosen with the action or the weapon and read later by
 * OnAnimatorIK, which the animator calls. Read and then Init must run first, since they fill the
 * container, the manager and the layers the rest relies on. OnLateFrame advances what fades over
 * time.
 */
#include "battle/animation/CharacterAnimatorController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "battle/animation/AnimatorParameters.h"
#include "battle/animation/equipment/EquipmentController.h"
#include "battle/animation/equipment/ThrownShell.h"
#include "battle/animation/equipment/WeaponFxControllers.h"
#include "battle/characters/CharacterContainer.h"
#include "battle/characters/CharacterController.h"
#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/input/Input.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/render/scene/TrailRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "ui/effects/SfxControllers.h"

#include <algorithm>
#include <cmath>

namespace game {

using namespace animator;
using AttackAnimation = WeaponContainer::WeaponAttackAnimation;
using MovementAnimation = WeaponContainer::WeaponMovementAnimation;

namespace {

constexpr float TrailFadeTime = 0.12f;

/// Eases an IK weight in late: 0 up to about 0.36, 1 at 1.
float WeightSinus(float weight) {
    constexpr float HalfPi = 1.5707964f;
    // A weight of 0.5 gives 0.215 here and 0.046 once squared; 0.8 gives 0.686 and then 0.47.
    const float eased = Clamp01(HalfPi * weight - HalfPi + 1);
    return eased * eased;
}

// Brings an angle into the half turn on either side of zero: 350 becomes -10.
float Clamp180(float degrees) { return DeltaAngle(0, degrees); }

/// The effect outlives the item, which goes back to its pool.
void PlayBreakEffect(const BreakSfx& effect, const SceneObject& item, SceneObject* locationTransform) {
    if (effect.empty()) return;
    // The copy hangs under locationTransform and not under the item, so it stays where the item
    // broke.
    SceneObject* copy = Template::Make(item.GetWorld(), effect, locationTransform);
    auto* sfx = copy ? copy->Find<SfxController>() : nullptr;
    if (!sfx) return;
    sfx->Activate(true, item.Position(), item.Position() - item.Forward());
    sfx->Destruct();
}

}  // namespace

// The fields read with Get may be absent: the spine and the right palm, for example, are tested
// for null before use.
void CharacterAnimatorController::Read(Fields& fields) {
    fields.Need("characterContainer", CharacterContainer);
    fields.Get("spineTransform", SpineTransform);
    fields.Need("rightHandTransform", RightHandTransform);
    fields.Need("leftHandTransform", LeftHandTransform);
    fields.Get("rightPalmTransform", RightPalmTransform);
    fields.Get("backTransform", BackTransform);
    fields.Get("rigActive", RigActive);
    fields.Get("cutLimbsContainer", CutLimbsContainer);
    fields.Get("controlledRagdollCount", ControlledRagdollCount);
    fields.Get("ragdoll", _controlledBones);
    fields.Get("limbs", Limbs);
}

// Runs after Read, because it works on the container that Read fills. The blueprint starts hidden
// until Build shows it, and the movement modes set here apply while no weapon is held.
void CharacterAnimatorController::Init() {
    _manager = &GameManager::Instance();
    InitRagdoll();
    _uiLayer = LayerByName("UI");
    _dynamicLayer = LayerByName("ShadowCasterDynamic");
    if (CharacterContainer->BlueprintAnimator) CharacterContainer->BlueprintObject->SetActive(false);
    GetAnimator().IkPass.Add<&CharacterAnimatorController::OnAnimatorIK>(this);
    GetAnimator().ClipEvent.Add<&CharacterAnimatorController::OnClipEvent>(this);
    SetMoveModes(int(MovementAnimation::Free), int(MovementAnimation::SneakFree));
}

Animator& CharacterAnimatorController::GetAnimator() const { return *CharacterContainer->Animator; }

Vector3 CharacterAnimatorController::HitPoint() const { return CharacterContainer->HitTransfrom->Position(); }

bool CharacterAnimatorController::IsStateTag(int stateTag, bool checkCurrent, bool checkNext) const {
    const Animator& animator = GetAnimator();
    return (checkCurrent && animator.Current().tag == stateTag) ||
           (checkNext && animator.Next().tag == stateTag);
}

/// The state that a transition is leaving does not count. It takes no more transitions, so an action that
/// restarts while its previous pose fades out needs its trigger again, and a stop would linger.
bool CharacterAnimatorController::IsInAction() const {
    const bool fading = GetAnimator().IsInTransition();
    return IsStateTag(StateTagActionIdle, !fading, fading) ||
           IsStateTag(StateTagActionProcess, !fading, fading);
}

// Starts an action, or repeats the one in progress. The action's own trigger is set only if the
// action is new or its states have been left; a repeat inside them is driven by the process
// triggers alone. Speed and index are updated in either case.
void CharacterAnimatorController::StartAction(int actionParam, int index, float speed) {
    Animator& animator = GetAnimator();
    const bool repeats = actionParam == _currentActionParam;
    // A stop still pending from the previous action would end this one as soon as it began.
    animator.ResetTrigger(ActionStop);
    animator.ResetTrigger(ActionProcessStop);
    if (!repeats || !IsInAction()) animator.SetTrigger(actionParam);
    // The replaced action's trigger may not have been consumed yet and would otherwise fire later.
    if (!repeats && _currentActionParam != 0) animator.ResetTrigger(_currentActionParam);
    // Both states count here, unlike in IsInAction, so a process state that is fading out is told
    // to stop as well.
    if (repeats && IsStateTag(StateTagActionProcess, true, true)) animator.SetTrigger(ActionProcessStop);
    animator.SetTrigger(ActionProcess);
    animator.SetFloat(ActionSpeed, speed);
    animator.SetInt(ActionIndex, index);
    _currentActionParam = actionParam;
}

// Ends the action and returns to the carrying pose: weapon shown, tool hidden, left hand back on
// the weapon's grip. Without a current action it does nothing, so callers can use it freely before
// a change.
void CharacterAnimatorController::StopActionStance() {
    if (_currentActionParam == 0) return;
    // An action that is stopped in the frame it started in must not play afterwards.
    GetAnimator().ResetTrigger(std::exchange(_currentActionParam, 0));
    GetAnimator().ResetTrigger(ActionProcess);
    SwitchTool(false);
    // Sets the trigger only if there is an action state to leave, and clears it otherwise, so that
    // no stop stays pending.
    GetAnimator().SetBool(ActionStop, IsInAction());
    SetWeaponIK();
    if (_blueprintEnabled && CharacterContainer->BlueprintObject) {
        if (CharacterContainer->BlueprintAnimator) CharacterContainer->BlueprintAnimator->SetTrigger(Close);
        _blueprintEnabled = false;
        // The blueprint stays visible for its closing animation; UpdateBlueprint hides it when the
        // timer has run out.
        _blueprintDisable = true;
        _blueprintDisableTimer = CharacterContainer->BlueprintDisableTime;
    }
    WeaponTrailsOff(0);
}

// Hides both items for actions that need free hands. StopActionStance shows the weapon again,
// through SwitchTool.
void CharacterAnimatorController::StartEmptyHanded(int actionParam, int index) {
    ActivateWeapon(false);
    ActivateTool(false);
    StartAction(actionParam, index, 1);
}

void CharacterAnimatorController::ShowEmotion(int index) {
    // Forgets the current action first. Otherwise a second emotion during the first would count as
    // a repeat and its trigger would not be set.
    StopActionStance();
    StartEmptyHanded(ActionEmotion, index);
}

void CharacterAnimatorController::UseContainer() { StartEmptyHanded(ActionUseContainer); }
void CharacterAnimatorController::TakeShower() { StartEmptyHanded(ActionTakeShower); }
void CharacterAnimatorController::UseTerminal() { StartEmptyHanded(ActionTerminal); }

void CharacterAnimatorController::Build() {
    StartEmptyHanded(ActionUseScheme);
    if (!CharacterContainer->BlueprintObject) return;
    CharacterContainer->BlueprintObject->SetActive(true);
    if (CharacterContainer->BlueprintAnimator) CharacterContainer->BlueprintAnimator->SetTrigger(Open);
    _blueprintEnabled = true;
    // Cancels a hide still pending from the last StopActionStance, which would make the reopened
    // blueprint vanish.
    _blueprintDisable = false;
}

void CharacterAnimatorController::Piss() {
    StartEmptyHanded(ActionPiss);
    SfxInstanceController* stream = CharacterContainer->UrineSfx.Get();
    if (!stream) return;
    stream->Play();
    _manager->Services().input->SetGyroEnabled(true);
    // From here on the head follows the stream, see OnAnimatorIK.
    _aimsStream = true;
    // Zero marks the origin as unset, so the next reading in GetGyroGravity becomes the neutral
    // position.
    _gyroGravityOrigin = Vector3(0);
    if (const auto* particles = stream->GetParticleMainModule()) _pissPowerOrigin = particles->speedFactor;
}

void CharacterAnimatorController::UpdatePiss() {
    SfxInstanceController* stream = CharacterContainer->UrineSfx.Get();
    if (!stream) return;
    _gyroGravity = GetGyroGravity();
    CharacterContainer->UrineSfxTransform->SetLocalRotation(_gyroGravity);
    // Only a negative x adds power: at -15 the speed is 15 above the original, at 10 it stays at
    // the original.
    if (auto* particles = stream->GetParticleMainModule())
        particles->speedFactor = _pissPowerOrigin - std::clamp(_gyroGravity.x, -50.0f, 0.0f);
}

// Has the same condition as Piss, so the gyroscope is switched off in the cases where it was
// switched on.
void CharacterAnimatorController::StopPiss() {
    if (!CharacterContainer->UrineSfx) return;
    _manager->Services().input->SetGyroEnabled(false);
    _aimsStream = false;
    CharacterContainer->UrineSfx->Stop();
}

/// The stream's rotation, from how far the device has tilted since the first call.
Quaternion CharacterAnimatorController::GetGyroGravity() {
    const Vector3 gravity = _manager->Services().input->GyroGravity();
    // A gravity reading has a length of about 1, so a shorter origin can only be the unset one.
    if (Length(_gyroGravityOrigin) < 0.5f) _gyroGravityOrigin = gravity;
    // The tilt is relative to the origin, so the way the player happened to hold the device counts
    // as level.
    const Vector3 tilt = ToEuler(Inverse(FromEuler(_gyroGravityOrigin)) * FromEuler(gravity));
    // Without tilt the result is a pitch of -15 and no turn. A tilt.y of 0.1 gives 0.1 * 250 - 15
    // = 10, and -0.2 gives -65, held at -50. The wrap by Clamp180 comes before the factor, or a
    // small negative tilt given as 359.9 would end at the opposite limit.
    return FromEuler({std::clamp(Clamp180(tilt.y) * 250 - 15, -50.0f, 25.0f),
                      std::clamp(Clamp180(tilt.x) * 175, -35.0f, 35.0f), 0});
}

void CharacterAnimatorController::Stink(bool value) {
    SfxInstanceController* stink = CharacterContainer->StinkSfx.Get();
    if (stink) value ? stink->Play() : stink->Stop();
}

// Picks the trigger and the left-hand targets by the weapon's attack animation. The weapon is
// shown first, since the last action may have left a tool in the hand.
void CharacterAnimatorController::Attack(int hitState) {
    SwitchTool(false);
    // Targets that are not passed become null, which frees the left hand from the grip of the
    // carrying pose.
    const auto start = [&](int trigger, SceneObject* hand0 = nullptr, SceneObject* hand1 = nullptr) {
        StartAction(trigger, hitState, _attackSpeed);
        SetLeftHandTransformIK(hand0, hand1);
    };
    if (!_weaponController) return start(ActionAttackMeleeFists);

    const WeaponContainer& weapon = *_weaponController->WeaponContainer;
    if (weapon.WeaponStartAttackSfx) weapon.WeaponStartAttackSfx->Activate(false, HitPoint(), HitPoint());
    SceneObject* hand0 = weapon.LeftHand0TargetIK.Get();
    SceneObject* hand1 = weapon.LeftHand1TargetIK.Get();
    switch (weapon.AttackAnimation) {
        case AttackAnimation::Fists:
            return start(ActionAttackMeleeFists);
        case AttackAnimation::Knife:  // has no trigger; the game's knife is a OneHand weapon
            return;
        case AttackAnimation::OneHand:
            return start(ActionAttackMeleeOneHand);
        case AttackAnimation::TwoHands:
            return start(ActionAttackMeleeTwoHands, hand0);
        case AttackAnimation::Pistol:
            return start(ActionAttackRangePistol);
        case AttackAnimation::ScoutRifle:
        case AttackAnimation::AutoRifle:
            return start(ActionAttackRangeRifle, hand0, hand1);
        case AttackAnimation::Heavy:
            return start(ActionAttackHeavy, hand0);
        case AttackAnimation::Shotgun:
            return start(ActionAttackRangeShotgun, hand0, hand1);
        case AttackAnimation::Minigun:
            return start(ActionAttackMinigun, hand0);
        case AttackAnimation::Bow:
            if (weapon.WeaponAnimator) {
                // The bow has an animator of its own. A stop left there by an earlier shot would
                // cut the new draw short.
                weapon.WeaponAnimator->ResetTrigger(ActionStop);
                weapon.WeaponAnimator->SetTrigger(ActionAttackBowStart);
            }
            return start(ActionAttackBowStart, hand0);
    }
}

// Passes a trigger to the held weapon's own animator and withdraws the previous one sent this way,
// so that two do not wait at once. Returns false if there is no weapon or it has no animator;
// after true, callers may use _weaponController without a check.
bool CharacterAnimatorController::TriggerWeaponAnimator(int trigger) {
    Animator* animator =
        _weaponController ? _weaponController->WeaponContainer->WeaponAnimator.Get() : nullptr;
    if (!animator) return false;
    if (_currentBowAction != 0) animator->ResetTrigger(_currentBowAction);
    animator->SetTrigger(trigger);
    _currentBowAction = trigger;
    return true;
}

void CharacterAnimatorController::StartOverchargeAnimation(int hitState) {
    GetAnimator().ResetTrigger(ActionAttackBowFire);
    if (TriggerWeaponAnimator(ActionAttackBowOvercharged))
        SetLeftHandTransformIK(_weaponController->WeaponContainer->LeftHand0TargetIK.Get(), nullptr);
    StartAction(ActionAttackBowOvercharged, hitState, _attackSpeed);
}

// The overcharge trigger is withdrawn by name, because StartAction clears only the one it
// remembers.
void CharacterAnimatorController::FireRangeAttackAnimation(int hitState) {
    if (TriggerWeaponAnimator(ActionAttackBowFire))
        SetLeftHandTransformIK(_weaponController->WeaponContainer->LeftHand0TargetIK.Get(), nullptr);
    GetAnimator().ResetTrigger(ActionAttackBowOvercharged);
    StartAction(ActionAttackBowFire, hitState, _attackSpeed);
}

// Any of the three bow triggers may still be pending, so each is cleared before the stop.
// _currentActionParam is kept, so a later StopActionStance still restores the weapon and the grip.
void CharacterAnimatorController::FullStopRangeAttackAnimation(int) {
    TriggerWeaponAnimator(ActionStop);
    for (const int trigger : {ActionAttackBowStart, ActionAttackBowOvercharged, ActionAttackBowFire})
        GetAnimator().ResetTrigger(trigger);
    GetAnimator().SetTrigger(ActionStop);
}

// Stops the weapon's own animator only; the character's pose goes on.
void CharacterAnimatorController::StopBowAttackAnimation(int) { TriggerWeaponAnimator(ActionStop); }

// Only withdraws a trigger that has not been consumed; a state already playing is not affected.
void CharacterAnimatorController::StopOverchargedRangeAttackAnimation() {
    GetAnimator().ResetTrigger(ActionAttackBowOvercharged);
}

void CharacterAnimatorController::StopRangeAttackAnimation() {
    GetAnimator().ResetTrigger(ActionAttackBowFire);
}

void CharacterAnimatorController::StopAnyAttackAnimation() {
    TriggerWeaponAnimator(ActionStop);
    if (_currentActionParam != 0) GetAnimator().ResetTrigger(_currentActionParam);
    GetAnimator().SetTrigger(ActionStop);
    // A non-zero mark instead of 0: the next attack differs from it and so gets its trigger, and
    // StopActionStance does not return early.
    _currentActionParam = ActionStop;
}

// Without a tool model the character works with bare hands. The tool must be in place before this
// call, because it decides both the animation and the grip; a tool that is not a hatchet uses the
// pickaxe motion.
void CharacterAnimatorController::Gather() {
    const ToolContainer* tool = _toolController ? _toolController->ToolContainer.Get() : nullptr;
    if (!tool) {
        StartAction(ActionGatherHands, 0, _gatherSpeed);
        return SetLeftHandTransformIK(nullptr, nullptr);
    }
    SwitchTool(true);
    const bool chops = tool->WorkAnimation == ToolContainer::ToolWorkAnimation::Hatchet;
    StartAction(chops ? ActionGatherHatchet : ActionGatherPickaxe, 0, _gatherSpeed);
    SetLeftHandTransformIK(tool->LeftHand0TargetIK.Get(), nullptr);
}

void CharacterAnimatorController::SetMoveSpeed(float speed) {
    Animator& animator = GetAnimator();
    animator.SetFloat(MoveSpeed, speed);
    // The length of the matrix's third axis is the scale of the mesh. Dividing by it turns world
    // speed into model units: speed 1, boots 1.2, full speed 5 and scale 2 give 1 * 1.2 * 5 / 2 =
    // 3.
    const float scale = Length(Vector3(CharacterContainer->MeshRenderer->Object()->WorldMatrix()[2]));
    animator.SetFloat(GroundSpeed, speed * animator.GetFloat(BootsSpeed) * _fullSpeed / scale);
}

void CharacterAnimatorController::SetBootsSpeed(float speed) { GetAnimator().SetFloat(BootsSpeed, speed); }
void CharacterAnimatorController::ChangeMovementMode(int mode) { GetAnimator().SetInt(MoveMode, mode); }

void CharacterAnimatorController::SetPissMode(bool value) {
    if (value) StopActionStance();
    _pissMode = value;
    UpdateMovementMode();
}

void CharacterAnimatorController::SetSneakMode(bool value) {
    // Only entering the mode breaks off the action; leaving it changes just the movement.
    if (value) StopActionStance();
    _sneakMode = value;
    UpdateMovementMode();
}

void CharacterAnimatorController::SetMoveModes(int normal, int sneak) {
    _moveModeNormal = normal;
    _moveModeSneak = sneak;
    UpdateMovementMode();
}

// Piss mode goes before everything else, then the weapon's own modes, then the unarmed pair from
// SetMoveModes. Must run again after a change to any of these.
void CharacterAnimatorController::UpdateMovementMode() {
    if (_pissMode) return ChangeMovementMode(int(MovementAnimation::Piss));
    if (!_weaponController) return ChangeMovementMode(_sneakMode ? _moveModeSneak : _moveModeNormal);
    const WeaponContainer& weapon = *_weaponController->WeaponContainer;
    ChangeMovementMode(int(_sneakMode ? weapon.SneakAnimation : weapon.MovementAnimation));
}

// Takes an item from the pool and binds it to this character. Returns null for an empty key or if
// the pool gives nothing, which callers treat as an empty hand.
EquipmentController* CharacterAnimatorController::TakeItem(std::string_view key,
                                                           CharacterController* characterController,
                                                           IInventoryStack* stack, bool isUi) {
    if (key.empty()) return nullptr;
    auto* item = _manager->CacheManager->Take<EquipmentController>(CacheType::Object, key);
    if (!item) return nullptr;
    item->Init(*_manager, stack, characterController, *CharacterContainer, isUi);
    // Set for both cases, because a pooled item may still have the layer of its last use.
    for (const Handle<SceneObject>& object : item->WeaponContainer->ChangeLayerObjects)
        object->SetLayer(isUi ? _uiLayer : _dynamicLayer);
    return item;
}

// Swaps the weapon if the key differs; the same key keeps the present item and only restores the
// stance and grip. An empty key leaves the character unarmed.
void CharacterAnimatorController::SetWeapon(std::string_view key, CharacterController* characterController,
                                            IInventoryStack* stack, bool isUi) {
    StopActionStance();
    if (key != _weaponKey) {
        _weaponKey = key;
        // Hides the model and cuts its trail before the item is disposed of.
        ActivateWeapon(false);
        if (_weaponController) _weaponController->Dispose();
        _weaponController = TakeItem(key, characterController, stack, isUi);
        if (_weaponController) {
            const bool left =
                _weaponController->WeaponContainer->WeaponHanding == WeaponContainer::EWeaponHanding::Left;
            _weaponController->Object()->SetParent((left ? LeftHandTransform : RightHandTransform).Get(),
                                                   Keep::LocalTransform);
            // Goes through ActivateWeapon, so a weapon given to a hidden character stays hidden.
            ActivateWeapon(true);
        }
        UpdateMovementMode();
    }
    // Needed for an unchanged weapon too, since an attack or gathering may have moved the
    // left-hand targets.
    SetWeaponIK();
}

// An empty key empties the hand. The action is stopped even if the tool stays the same, so that
// the next swing starts as a new action.
void CharacterAnimatorController::SetTool(std::string_view key, CharacterController* characterController,
                                          IInventoryStack* stack) {
    StopActionStance();
    if (key == _toolKey) return;
    _toolKey = key;
    if (_toolController) _toolController->Dispose();
    _toolController = TakeItem(key, characterController, stack, false);
    if (_toolController) _toolController->Object()->SetParent(RightHandTransform.Get(), Keep::LocalTransform);
}

EquipmentController* CharacterAnimatorController::CurrentWeapon() const { return _weaponController.Get(); }

void CharacterAnimatorController::ActivateWeapon(bool active) {
    if (!_weaponController) return;
    // A request to show is kept back while the character is hidden, so actions that end meanwhile
    // do not reveal the weapon.
    const bool shown = active && _visible;
    if (SceneObject* model = _weaponController->WeaponContainer->WeaponObject.Get()) model->SetActive(shown);
    if (!shown) WeaponTrailsOff(0);
}

void CharacterAnimatorController::ActivateTool(bool active) {
    if (_toolController && _toolController->ToolContainer)
        _toolController->ToolContainer->ToolObject->SetActive(active);
}

void CharacterAnimatorController::SetVisible(bool value) {
    // Stored first, because ActivateWeapon reads it.
    _visible = value;
    ActivateWeapon(value);
}

// Weapon and tool take turns, so that both are not shown at once.
void CharacterAnimatorController::SwitchTool(bool useTool) {
    ActivateWeapon(!useTool);
    ActivateTool(useTool);
}

// Replaces both targets. Without hand0 the IK step skips the left hand, so hand1 has no effect
// alone.
void CharacterAnimatorController::SetLeftHandTransformIK(SceneObject* hand0, SceneObject* hand1) {
    _leftHand0TransformIK = hand0;
    _leftHand1TransformIK = hand1;
}

// Chooses the grip for carrying, by movement animation, where Attack chooses by attack animation.
// A rifle may use two targets, heavy weapons and bows one, and the rest leave the left hand to the
// clip.
void CharacterAnimatorController::SetWeaponIK() {
    if (!_weaponController) return SetLeftHandTransformIK(nullptr, nullptr);
    const WeaponContainer& weapon = *_weaponController->WeaponContainer;
    switch (weapon.MovementAnimation) {
        case MovementAnimation::Rifle:
        case MovementAnimation::SneakRifle:
            return SetLeftHandTransformIK(weapon.LeftHand0TargetIK.Get(), weapon.LeftHand1TargetIK.Get());
        case MovementAnimation::Heavy:
        case MovementAnimation::Minigun:
        case MovementAnimation::Bow:
            return SetLeftHandTransformIK(weapon.LeftHand0TargetIK.Get(), nullptr);
        case MovementAnimation::Free:
        case MovementAnimation::OneHand:
        case MovementAnimation::SneakFree:
            return SetLeftHandTransformIK(nullptr, nullptr);
        case MovementAnimation::Piss:
            return;
    }
}

// Plays the weapon's effects at the character and, given a target, those at the wound. A blank
// shot leaves out the hit sound and the blood, but not the weapon's hit effect.
void CharacterAnimatorController::PlayWeaponSfx(CharacterController* target, bool blankShot) {
    if (!_weaponController) return;
    const WeaponContainer& weapon = *_weaponController->WeaponContainer;
    if (weapon.WeaponAttackSfx) weapon.WeaponAttackSfx->Activate(false, HitPoint(), HitPoint());
    if (weapon.WeaponFxController) weapon.WeaponFxController->Play();
    PlaySound(weapon.AttackSound);
    if (!target) return;
    if (!blankShot) PlaySound(weapon.HitSound);
    const game::CharacterContainer& victim = *target->CharacterContainer;
    const Vector3 wound = victim.HitTransfrom->Position();
    if (weapon.WeaponHitSfx) weapon.WeaponHitSfx->Activate(true, wound, HitPoint());
    if (!blankShot && weapon.UseTargetBloodSfx && victim.BloodSfx) victim.BloodSfx->Play(wound, HitPoint());
}

void CharacterAnimatorController::PlayToolSfx() {
    const ToolContainer* tool = _toolController ? _toolController->ToolContainer.Get() : nullptr;
    if (!tool) return;
    if (tool->ToolWorkSfx) tool->ToolWorkSfx->Activate(false, HitPoint(), HitPoint());
    PlaySound(tool->WorkSound);
}

// An empty name means that the item has no such sound.
void CharacterAnimatorController::PlaySound(const std::string& name) const {
    if (!name.empty()) _manager->SoundManager->PlaySound(name, CharacterContainer->Object(), true, false);
}

// Launches a separate shell from the right hand and returns it, or null if the weapon has none.
// The held model is hidden and shown again by the clip events "release" and "rearm".
ThrownShell* CharacterAnimatorController::ThrowWeapon(Vector3 target, float duration) {
    if (!_weaponController || _weaponController->WeaponContainer->Shell.empty()) return nullptr;
    // Placed beside the character under the same parent, so the shell does not move along with the
    // thrower.
    SceneObject* object = Template::Make(GetWorld(), _weaponController->WeaponContainer->Shell,
                                         CharacterContainer->Transfrom->Parent());
    ThrownShell* shell = object ? object->Find<ThrownShell>() : nullptr;
    if (shell) shell->Launch(*RightHandTransform, target, duration);
    return shell;
}

void CharacterAnimatorController::BreakWeapon(SceneObject* locationTransform) {
    if (!_weaponController) return;
    PlayBreakEffect(_weaponController->WeaponContainer->WeaponBreakSfx, *_weaponController->Object(),
                    locationTransform);
}

void CharacterAnimatorController::BreakTool(SceneObject* locationTransform) {
    if (!_toolController || !_toolController->ToolContainer) return;
    PlayBreakEffect(_toolController->ToolContainer->ToolBreakSfx, *_toolController->Object(),
                    locationTransform);
}

void CharacterAnimatorController::WeaponTrailsOn() {
    if (_weaponController && _weaponController->WeaponContainer->WeaponTrail)
        _weaponController->WeaponContainer->WeaponTrail->Activate();
}

void CharacterAnimatorController::WeaponTrailsOff(float fadeTime) {
    TrailRenderer* trail =
        _weaponController ? _weaponController->WeaponContainer->WeaponTrail.Get() : nullptr;
    // A fade time of practically zero cuts the trail at once, as is needed when the weapon is
    // hidden.
    if (trail) std::abs(fadeTime) < 1e-6f ? trail->Deactivate() : trail->StopSmoothly(fadeTime);
}

// Receives the names of events in the clips, which time trails and throws to the motion. Other
// names are ignored.
void CharacterAnimatorController::OnClipEvent(const std::string& name) {
    if (name == "trail_on") WeaponTrailsOn();
    if (name == "trail_off") WeaponTrailsOff(TrailFadeTime);
    if (name == "release") ActivateWeapon(false);  // thrown
    if (name == "rearm") ActivateWeapon(true);
}

void CharacterAnimatorController::StartHitReaction(Vector3 direction) {
    constexpr float DegreesPerUnit = 40, MaxDegrees = 30;
    // The quarter turn makes the push direction an axis to tilt around. A push of length 0.5 tilts
    // by 20 degrees; one of length 1 would give 40 and is held at 30.
    _hitVector = MoveTowards(Vector3(0), AngleAxis(90, {0, 1, 0}) * direction * DegreesPerUnit, MaxDegrees);
    _hitFlash = 1;
}

void CharacterAnimatorController::OnLateFrame() {
    const auto delta = float(Time().delta);
    UpdateHitFlash(delta);
    // The ragdoll takes over the bones, so the spine jolt is left out. The blueprint timer also
    // stands still meanwhile.
    if (_ragdollEnabled) return UpdateRagdoll(delta);
    UpdateHitReaction(delta);
    UpdateBlueprint(delta);
}

void CharacterAnimatorController::UpdateHitFlash(float delta) {
    constexpr float Seconds = 0.2f, Strength = 0.75f;
    if (_hitFlash == 0) return;
    // MoveTowards lands exactly on 0, so that last value is still written to the material and the
    // test above ends the work from the next frame. After 0.05 s a full flash is at 0.75, written
    // as 0.5625.
    _hitFlash = MoveTowards(_hitFlash, 0, delta / Seconds);
    CharacterContainer->MeshRenderer->OwnMaterial().SetFloat("_Flash", _hitFlash * Strength);
}

/// Adds a decaying jolt to the spine that the animator has just posed.
void CharacterAnimatorController::UpdateHitReaction(float delta) {
    // The jolt loses 120 degrees a second, so the largest one of 30 is gone in a quarter of a
    // second. The second vector trails the first to soften the start.
    _hitVector = MoveTowards(_hitVector, Vector3(0), delta * 60 * 2);
    _hitVectorLerp = Lerp(_hitVectorLerp, _hitVector, delta * 60 * 0.3f);
    if (SpineTransform && Length(_hitVectorLerp) > 0.1f)
        SpineTransform->SetRotation(FromEuler(_hitVectorLerp) * SpineTransform->Rotation());
}

void CharacterAnimatorController::UpdateBlueprint(float delta) {
    if (!_blueprintDisable) return;
    // Tested before the time is subtracted, so the blueprint is hidden in the frame after the
    // timer reaches zero.
    if (_blueprintDisableTimer <= 0) {
        CharacterContainer->BlueprintObject->SetActive(false);
        _blueprintDisable = false;
    }
    _blueprintDisableTimer -= delta;
}

// Runs in the animator's IK pass: lays the left hand on its grip and turns the gaze. The weights
// come from the clips, so a clip can let go of the grip for part of its motion.
void CharacterAnimatorController::OnAnimatorIK() {
    Animator& animator = GetAnimator();
    if (_leftHand0TransformIK) {
        float weight = WeightSinus(animator.GetFloat(LeftHand0WeightIK));
        Vector3 position = _leftHand0TransformIK->Position();
        Quaternion rotation = _leftHand0TransformIK->Rotation();
        if (_leftHand1TransformIK) {
            const float second = WeightSinus(animator.GetFloat(LeftHand1WeightIK));
            // The second weight both adds to the pull and moves the goal: eased weights of 0.3 and
            // 0.5 pull with 0.8 towards the middle between the two grips.
            weight = Clamp01(weight + second);
            position = Lerp(position, _leftHand1TransformIK->Position(), second);
            rotation = NormalizedLerp(rotation, _leftHand1TransformIK->Rotation(), second);
        }
        animator.SetHandIk(Hand::Left, position, rotation, weight);
    }

    // Animals have no grip to aim, and looking ahead would keep a grazing head off the ground.
    if (!RightPalmTransform) return;
    // In the body's own space, turned into world space below: straight ahead and 1.5 up.
    Vector3 ahead(0, 1.5f, 2);
    if (_aimsStream) {
        ahead = _gyroGravity * Vector3(0, 0.25f, 2);
        // Keeps the gaze between the ground and its usual height, however far the device is
        // tilted.
        ahead.y = std::clamp(ahead.y, 0.0f, 1.5f);
    }
    animator.LookAt(CharacterContainer->BodyTransform().ToWorld(ahead), 0.5f);
}

}  // namespace game
