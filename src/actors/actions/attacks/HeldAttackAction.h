#pragma once

#include "actors/actions/attacks/WeaponAttackAction.h"

namespace game {

class IResource;
class IState;

/// An attack that lasts while the attack button is held: the base of the bow and the minigun. It follows the
/// attacker's attack speed and its states "attack_pressed" and "auto"; any switch of "auto" cancels it.
class HeldAttackAction : public WeaponAttackAction {
 public:
    void Init() override;

 protected:
    using WeaponAttackAction::WeaponAttackAction;

    void CallCompleted() override;
    virtual void OnAttackPressedChanged(IState& state) = 0;
    /// Undoes `Init`, once, however the action ends.
    virtual void Dispose();

    IState& State(std::string_view id) const;
    /// The reasons that end both kinds: a death on either side, a broken weapon, or "defecate" at its
    /// maximum.
    bool IsInterrupted() const;
    /// False without a target.
    bool TargetIsOutOfRange() const;

    float _sqrRangeWeapon = 0;
    double _localElapsedTime = 0;

 private:
    void OnClear() override;
    void DisposeOnce();
    void OnAttackModifierChanged(IResource&) { ScaleTimes(); }
    void AutoStateChanged(IState&) { Cancel(); }

    bool _attached = false;
};

}  // namespace game
