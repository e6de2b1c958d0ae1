#pragma once

#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "platform/base/Vector.h"
#include "rules/Arguments.h"

namespace game {

class AvatarDescription;
class DurabilityInventoryStack;
class IInventoryCell;
class IInventoryStack;

/// Whether a collider of the layer "AttackCollider" would stop a blow or a shot.
bool IsWallBetween(Vector3 sourcePosition, Vector3 targetPosition);

/// What all attacks share: wind-up, the damage moment, recovery. At the damage moment the blow lands if the
/// target lives and no wall is in the way; it wears the weapon, may be critical, and a kill is rewarded. A
/// rechargeable weapon that has used up its shots makes the action a reload instead. Swapping the weapon
/// cancels the action.
class WeaponAttackAction : public IWeaponAttackAction {
 public:
    const WeaponDescription& Weapon() const override { return _weaponDescription; }
    int HitState() const override { return _hitState; }
    int CurrentIndexState() const override { return _currentIndexState; }
    CharacterModel* Target() const override;
    bool WeaponBroken() const override { return _weaponBroken; }

    // Seconds to the damage moment and from there to the end, scaled by the attack speed.
    float AttackDamageSpeed() const { return _attackDamageSpeed; }
    float AttackEndingSpeed() const { return _attackEndingSpeed; }

    void Init() override;
    void Update(double deltaTime) override;

 protected:
    WeaponAttackAction(std::string_view type, CharacterModel& attacker, IEntity& player, IEntity& location,
                       CharacterModel* target);
    ~WeaponAttackAction() override;

    struct Blow {
        bool critical = false;
        bool blankShot = true;
    };

    void CallCompleted() override;
    void OnClear() override { Detach(); }

    virtual void HitBehaviour(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState,
                              bool critical);
    virtual void HitOverBehaviour();
    virtual bool CheckWalls(Vector3 targetPosition, Vector3 sourcePosition,
                            const WeaponDescription& weapon) const;
    virtual void CallBreakWeapon() { OnBreakWeapon.Raise(*this); }

    /// Lands the blow if it can.
    Blow Strike();
    void CallHit(Blow blow) { OnHit.Raise(blow.critical, blow.blankShot); }
    void HitTargetBehaviour(CharacterModel& target, Vector3 sourcePosition, const WeaponDescription& weapon,
                            int hitState, bool critical);
    void HitOverTargetBehaviour(CharacterModel& target);
    void AwardAttackReward();
    bool IsCritical(const CharacterModel& target) const;
    bool IsBehindWall(const CharacterModel& target) const;
    /// Against the target; the weapon's plain range without one.
    float AttackRange() const;
    /// Stands still and, while `_follow` is set, faces the target.
    void LookAtTarget();
    void DecreaseDurability();
    /// Reads the attacker's "attack_speed_modifier" again.
    void ScaleTimes();

    IEntity& _player;
    IEntity& _location;
    bool _isPlayer;  // the attacker is the player's character
    bool _follow = false;
    bool _damaged = false;  // the damage moment has passed

 private:
    int CalculateDamage(const CharacterModel& target, bool critical) const;
    void OnWeaponCellChanged(IInventoryCell& cell, IInventoryStack& stack);
    void Detach();

    Handle<CharacterModel> _target;
    const WeaponDescription& _weaponDescription;
    const AvatarDescription& _avatarDescription;
    Arguments _arguments;  // for the weapon's default modifier
    Handle<DurabilityInventoryStack> _weaponStack;
    Handle<IInventoryCell> _weaponCell;
    double _elapsedTime = 0;
    float _attackDamageSpeed = 0, _attackEndingSpeed = 0, _rechargingSpeed = 0;
    int _hitState = 0, _currentIndexState = 0;
    bool _isRecharge = false;
    bool _weaponBroken = false;
};

/// One blow against one target.
class SimpleWeaponAttackAction : public WeaponAttackAction {
 public:
    SimpleWeaponAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                             CharacterModel* target, const WeaponAttackActionDescription&)
        : WeaponAttackAction("simple_attack", attacker, player, location, target) {}
};

}  // namespace game
