#pragma once

#include "actors/actions/attacks/HeldAttackAction.h"

namespace game {

class MinigunAttackActionDescription;
class OverheatInventoryStack;

/// Spins the rotor up, then fires one shot per period until it is cancelled; it never completes by itself.
/// Rotor and heat live on the weapon's stack, so they carry over to the next attack. Without a target, or
/// without such a stack, it cancels itself on its first update.
class MinigunAttackAction : public HeldAttackAction {
 public:
    MinigunAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location, CharacterModel* target,
                        const WeaponAttackActionDescription& description);
    ~MinigunAttackAction() override;

    /// Before each shot.
    Event<> OnShooting;
    /// Once, when it is too hot to fire.
    Event<> OnMisfire;

    const MinigunAttackActionDescription& AttackActionDescription() const { return _description; }

    void Init() override;
    void Update(double deltaTime) override;

 private:
    /// Lets heat and rotor fall by the server time since the last attack.
    void TimeMarkShift(OverheatInventoryStack& stack);
    bool CheckActionCancel() const;
    void Cooldown(OverheatInventoryStack& stack, double deltaTime);
    void Shooting(double deltaTime);
    void OnAttackPressedChanged(IState& state) override;
    void Dispose() override;

    const MinigunAttackActionDescription& _description;
    Handle<OverheatInventoryStack> _overheatStack;  // empty as soon as the stack leaves its cell
    bool _attackPressed = true;
    bool _misfire = false;
};

}  // namespace game
