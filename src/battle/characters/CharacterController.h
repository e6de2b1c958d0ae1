#pragma once

#include "actors/NotifyHudType.h"
#include "battle/characters/CharacterContainer.h"
#include "battle/targeting/TargetCheckerController.h"
#include "platform/base/Owned.h"
#include "platform/base/Selection.h"
#include "ui/ControllerBase.h"

namespace game {

class AvatarViewDescription;
class BattleController;
class CharacterModel;
class CharacterModelView;
class CharacterSounds;
class CharacterStatusController;
class CharacterStealthView;
class CharacterWeaponView;
class EntityAction;
class EntityActions;
class GameManager;
class IActionView;
class IResource;
class IState;
class WeaponDescription;

/// The view of one character of a location, on the root of its template. It follows its CharacterModel
/// through events, runs the view of the current action, plays the death and detects the crossing of the
/// location's border. Created and disposed by the BattleController; a corpse keeps its view.
class CharacterController : public ControllerBase {
 public:
    CharacterController();
    ~CharacterController() override;

    void Read(Fields& fields) override;
    void Init(GameManager& manager, BattleController& battleController, CharacterModel& model);
    void Dispose() override;
    void OnFrame() override;
    void OnLateFrame() override;

    Handle<game::CharacterContainer> CharacterContainer;
    /// Raised once; for a corpse that is loaded with the location already inside Init.
    Event<CharacterController&> OnDead;
    /// A non-player character is about to be removed from the scene.
    Event<> OnLeaveLocation;
    /// The character that this one is attacking.
    Selection<Handle<CharacterController>> Target;
    /// Suspends turning, the animator's speed and the name label while something else moves the character.
    bool IsCinematic = false;

    CharacterModel& Model() const;
    /// Null once the location has dropped the character.
    CharacterModel* FindModel() const { return _model.Get(); }
    CharacterModelView& ModelView() const { return *_modelView; }
    const AvatarViewDescription& AvatarView() const { return *_avatarViewDescription; }
    CharacterAnimatorController& AnimatorController() const;
    /// It shows the player's current character, not a corpse of an earlier one.
    bool IsPlayer() const { return _isPlayer; }
    bool IsDead() const { return _dead; }

    // Targeting.
    TargetCheckerController<IUseTargetController>& UseTargetChecker() const { return *_useTargetChecker; }
    TargetCheckerController<IEnemyTargetController>& EnemyTargetChecker() const {
        return *_enemyTargetChecker;
    }
    void SetTarget(CharacterController* target) { Target.SetItem(target); }
    virtual SceneObject* GetUseTransform() const;
    /// Where the ground marker is shown.
    SceneObject* GetMarkerTransform() const;
    /// It is a corpse with loot.
    virtual bool CheckUse() const;
    /// It is alive, and not one that the automatic mode spares: a deer or a friend.
    virtual bool CheckEnemyAttack() const;
    /// The controller tag of its enemy marker: "enemy" or "friend". A friend who strikes back is an enemy.
    virtual const std::string& AttackTag() const;
    /// Refreshes the minimap icon after looting.
    void CallOnUseless();

    // Movement.
    /// The normalised speed for a move action: 1, or 0.5 inside a speed trap.
    float GetMaxSpeed() const { return _speedTrapState >= 1 ? 0.5f : 1.0f; }
    /// Called by a zone when the character enters (true) or leaves it.
    void SetSpeedTrapState(bool state) { _speedTrapState += state ? 1 : -1; }
    /// Hands the model's speed to the animator.
    void UpdateSpeed();
    /// As the animator gets it: smoothed, 1 at full speed.
    float CurrentSpeed() const { return _currentSpeed; }

    // Stealth.
    /// Null for a character that cannot sneak.
    IState* StealthState() const;
    bool CheckStealth() const;
    void SetStealthState(bool value);

    // For the action views.
    void UpdateCurrentWeapon(bool broken);
    /// It is gathering or demolishing.
    bool IsUsingTool() const;
    void ResourceGather(bool toolIsBroken);
    void TargetHit(bool blankShot);
    void PlayEmotion(const std::string& emotionId);
    /// In 3D, following the character.
    void PlaySound(std::string_view soundName) const;
    /// Nothing for an empty list.
    void PlayRandomSound(const std::vector<std::string>& soundNames) const;

    // For animation events: "step_walk", "step_run" and "shake".
    /// `moveMode`: 1 for a walk clip, 2 for a run clip. Only the clip that dominates the blend is heard.
    void PlaySoundStep(int moveMode);
    void ShakeCamera(float shakePower);

    void CallLeaveLocation() { OnLeaveLocation.Raise(); }
    /// After a pause the body dissolves and the character leaves the location. No shipped behaviour does so.
    Routine WaitLeave();

 protected:
    /// At the end of Init; a loaded corpse is dead by then.
    virtual void OnInit() {}
    virtual void OnCharacterLeaveLocation() {}
    virtual void CallOnDead();
    /// A speech bubble; `phrase` is a term.
    void OnTalk(const std::string& phrase, NotifyHudType hudType);

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;

 private:
    void SubscribeToModel();
    void InitTargeting();
    void InitName();
    void UpdateName();
    void PlaceName();

    void OnChangePosition(Vector3 oldPosition, Vector3 newPosition, bool sync);
    void OnChangeRotation(Vector3 rotation);
    std::optional<float> ShownHeading() const;
    void CheckLeaving(Vector3 oldPosition, Vector3 newPosition);
    bool CheckLeavePosition(Vector3 position) const;
    bool CheckBorderPosition(Vector3 position) const;

    void DisposeActionView();
    void ActionsOnChanged(EntityActions& actions, EntityAction& action);
    void OnAnimated(int animationCode, int index);
    void OnClipEvent(const std::string& name);
    void OnStartFollow();

    void OnHit(CharacterModel& character, int damage, Vector3 sourcePosition, const WeaponDescription* weapon,
               int hitState, const std::string& avatarId);
    void OnHealthChanged(IResource& health, double oldAmount, double newAmount);
    void Kill(Vector3 direction, const WeaponDescription* lastWeapon, int lastHitState, bool isFirst);
    bool InventoryIsEmpty() const;
    bool CheckInventory() const { return !InventoryIsEmpty(); }
    void UpdateMiniMapIcon(bool active);

    Handle<CharacterModel> _model;
    const AvatarViewDescription* _avatarViewDescription = nullptr;
    IResource* _moveSpeed = nullptr;
    IResource* _moveSpeedModifier = nullptr;
    IResource* _health = nullptr;

    Owned<CharacterModelView> _modelView;
    Owned<TargetCheckerController<IUseTargetController>> _useTargetChecker;
    Owned<TargetCheckerController<IEnemyTargetController>> _enemyTargetChecker;
    Owned<CharacterStatusController> _characterStatus;
    Owned<CharacterStealthView> _stealth;
    Owned<CharacterSounds> _sounds;
    Owned<CharacterWeaponView> _weapon;
    Owned<IActionView> _idleActionView, _builtActionView;
    IActionView* _currentActionView = nullptr;  // one of the two, or none
    RoutineHandle _idleSounds;

    Quaternion _currentRotation = NoRotation, _targetRotation = NoRotation;
    float _rotationSpeedModifier = 10;
    float _currentSpeed = 0, _targetSpeed = 0, _bootsSpeed = 0;
    int _speedTrapState = 0;
    bool _hysteresisZone = false;  // beyond the leave line, and not yet back inside the playable area
    bool _isPlayer = false, _dead = false, _inited = false, _disposed = false;
};

}  // namespace game
