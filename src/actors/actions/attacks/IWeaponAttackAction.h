#pragma once

#include "actors/actions/EntityAction.h"
#include "platform/base/Owned.h"

namespace game {

class IEntity;
class WeaponAttackActionDescription;
class WeaponDescription;

/// An attack with the weapon that a character holds. The "type" of the weapon's attack description names its
/// class; `MakeAttack` builds it.
class IWeaponAttackAction : public EntityAction {
 public:
    /// `player` is the profile, also when somebody else attacks. `target` is null for a blow into the air.
    using Creation = Owned<IWeaponAttackAction>(CharacterModel& attacker, IEntity& player, IEntity& location,
                                                CharacterModel* target,
                                                const WeaponAttackActionDescription& description);

    /// Once per damage moment, with `critical` and `blankShot`. A blank shot did not land: no target, a wall
    /// in the way, or a target that was already dead.
    Event<bool, bool> OnHit;
    Event<IWeaponAttackAction&> OnBreakWeapon;

    /// The weapon that the attacker held when the action was made.
    virtual const WeaponDescription& Weapon() const = 0;
    /// The animation variant; `ReloadHitState` for a reload.
    virtual int HitState() const = 0;
    /// The index of the drawn variant in the weapon's `HitStates`.
    virtual int CurrentIndexState() const = 0;
    /// Null without one, and once it has left the location.
    virtual CharacterModel* Target() const = 0;
    /// The weapon broke during this action.
    virtual bool WeaponBroken() const = 0;

    // Hooks for attacks that are cast first or can be held back. No present kind is.
    virtual bool CastCompleted() const { return false; }
    virtual void AllowHit(bool) {}
    virtual bool CheckHitAllowed() const { return true; }

    static constexpr int ReloadHitState = 2;

 protected:
    using EntityAction::EntityAction;
};

/// The attack of the attacker's current weapon, initialised and ready to be queued.
Owned<IWeaponAttackAction> MakeAttack(CharacterModel& attacker, IEntity& player, IEntity& location,
                                      CharacterModel* target);

}  // namespace game
