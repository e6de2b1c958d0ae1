/*
 * Ties an attack to the attacker's attack speed and its "auto" and "attack_pressed" states for as
 * long as it runs. `Init` subscribes, and both ways out, `CallCompleted` and `OnClear`, go through
 * `DisposeOnce`, which calls the most derived `Dispose`. Derived classes extend `Init` and
 * `Dispose` in pairs and must set `_sqrRangeWeapon` themselves, because its default of 0 puts a
 * target at any distance out of range.
 */
#include "actors/actions/attacks/HeldAttackAction.h"

#include "actors/CharacterModel.h"
#include "platform/base/math/Heading.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

namespace game {

void HeldAttackAction::Init() {
    WeaponAttackAction::Init();
    Character().Stats()["attack_speed_modifier"].Changed.Add<&HeldAttackAction::OnAttackModifierChanged>(
        this);
    State("auto").Changed.Add<&HeldAttackAction::AutoStateChanged>(this);
    State("attack_pressed").Changed.Add<&HeldAttackAction::OnAttackPressedChanged>(this);
    _attached = true;
}

void HeldAttackAction::Dispose() {
    Character().Stats()["attack_speed_modifier"].Changed.Remove<&HeldAttackAction::OnAttackModifierChanged>(
        this);
    State("auto").Changed.Remove<&HeldAttackAction::AutoStateChanged>(this);
    State("attack_pressed").Changed.Remove<&HeldAttackAction::OnAttackPressedChanged>(this);
}

// A bow under "auto" completes and is then cancelled. The second ending must not undo what the next attack,
// made in between, has set up.
void HeldAttackAction::DisposeOnce() {
    // The flag falls before `Dispose` runs, so a nested ending finds nothing left to undo.
    if (std::exchange(_attached, false)) Dispose();
}

void HeldAttackAction::CallCompleted() {
    DisposeOnce();
    WeaponAttackAction::CallCompleted();
}

void HeldAttackAction::OnClear() {
    WeaponAttackAction::OnClear();
    DisposeOnce();
}

IState& HeldAttackAction::State(std::string_view id) const { return Character().States().Values()[id]; }

bool HeldAttackAction::IsInterrupted() const {
    const CharacterModel* target = Target();
    // Deaths, including the attacker's own, are looked at only when there is a target.
    if ((target && (target->IsDead() || Character().IsDead())) || WeaponBroken()) return true;
    auto& defecate = Character().Stats().Get<ConsumableResource>("defecate");
    return defecate.Amount() >= defecate.Maximum();
}

bool HeldAttackAction::TargetIsOutOfRange() const {
    // Compares squares to spare the root; a target exactly at the limit is still in range.
    return Target() && SqrDistance(Target()->Position(), Character().Position()) > _sqrRangeWeapon;
}

}  // namespace game
