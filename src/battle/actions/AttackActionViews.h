#pragma once

#include "battle/actions/ActionView.h"
#include "platform/base/Vector.h"

#include <vector>

namespace game {

class BombardierWeaponAttackAction;
class CircleAreaFieldController;
class ConeWeaponAttackAction;
class IWeaponAttackAction;
class RadiusWeaponAttackAction;
class ThrownShell;
class WeaponView;

/// A plain attack, and the base of the others: sound, animation and target at the start, the weapon's effects
/// at the damage moment.
class AttackActionView : public CharacterActionViewBase<IWeaponAttackAction> {
 public:
    AttackActionView(GameManager& manager, BattleController& battleController, CharacterController& character,
                     EntityAction& action);

 protected:
    void OnStart() override;
    void OnComplete() override;
    void OnDispose() override;
    virtual void OnHit(bool critical, bool blankShot);
    virtual void PlayStartSound();
    virtual bool IsReloading() const;

    void UpdateAttackSpeed();
    /// Starts the animation and marks the target.
    void Swing();
    /// Nothing for an index beyond the list.
    void PlaySoundAt(const std::vector<std::string>& sounds, int index) const;

    const WeaponView& _weaponViewDescription;

 private:
    /// Replaces the broken weapon by the item in the quick cell.
    void OnBreakWeapon();
};

/// Shows nothing until the attacker has closed in.
class FollowAttackActionView final : public AttackActionView {
 public:
    FollowAttackActionView(GameManager& manager, BattleController& battleController,
                           CharacterController& character, EntityAction& action);

 private:
    void OnStart() override {}
    bool IsReloading() const override { return false; }
    void OnStartAttack();

    bool _attackStarted = false;
};

/// Warns on the ground where an area attack will land. The warnings go at once when the attacker dies.
class AreaAttackActionView : public AttackActionView {
 public:
    using AttackActionView::AttackActionView;

 protected:
    void OnStart() override;
    void OnHit(bool critical, bool blankShot) override;
    void OnDispose() override;
    virtual void ShowFields() = 0;
    /// They fade by themselves when the attack ends.
    virtual bool FieldsOutliveAttack() const { return false; }
    void ShowField(Vector3 position, Vector3 rotation, float radius, float angle);

 private:
    /// A field that has faded may already serve another attack.
    struct Lease {
        Handle<CircleAreaFieldController> field;
        int use;
    };

    std::vector<Lease> _circleAreaFields;
};

class RadiusAttackActionView final
    : public CharacterActionViewBase<RadiusWeaponAttackAction, AreaAttackActionView> {
 public:
    using CharacterActionViewBase<RadiusWeaponAttackAction, AreaAttackActionView>::CharacterActionViewBase;

 private:
    void ShowFields() override;
};

class ConeAttackActionView final
    : public CharacterActionViewBase<ConeWeaponAttackAction, AreaAttackActionView> {
 public:
    using CharacterActionViewBase<ConeWeaponAttackAction, AreaAttackActionView>::CharacterActionViewBase;

 private:
    void ShowFields() override;
};

class BombardierAttackActionView final
    : public CharacterActionViewBase<BombardierWeaponAttackAction, AreaAttackActionView> {
 public:
    using CharacterActionViewBase<BombardierWeaponAttackAction,
                                  AreaAttackActionView>::CharacterActionViewBase;

 private:
    void ShowFields() override;
    void OnHit(bool critical, bool blankShot) override;
    void OnDispose() override;
    bool FieldsOutliveAttack() const override { return true; }

    std::vector<Handle<ThrownShell>> _shells;  // not yet landed
};

/// Restarts the animation and plays the sound with every shot.
class MinigunAttackActionView final : public AttackActionView {
 public:
    using AttackActionView::AttackActionView;

 private:
    void OnStart() override;
    void OnHit(bool critical, bool blankShot) override;
    void PlayStartSound() override;
    void OnMisfire();
};

}  // namespace game
