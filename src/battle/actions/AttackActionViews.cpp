/*
 * Shows attacks by turning the events of an attack action into animation, sound and effects. A
 * plain attack starts by setting the speed and the weapon in hand, then swings at the target; hits
 * and a broken weapon arrive through subscriptions made in the constructor. Area attacks add
 * fields on the ground, taken from a pool, and the bombardier also throws a shell at each zone.
 * The lists of fields and shells record what is still to be cleaned up.
 */
#include "battle/actions/AttackActionViews.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/actions/attacks/AoeWeaponAttackActions.h"
#include "actors/actions/attacks/FollowAttackAction.h"
#include "actors/actions/attacks/MinigunAttackAction.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "battle/BattleController.h"
#include "battle/actions/CircleAreaFieldController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/equipment/ThrownShell.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "platform/base/math/Heading.h"
#include "ui/effects/SfxControllers.h"

namespace game {

namespace {
constexpr float FullCircle = 360;
}

// The base is built first and sets `_action`, so Action() can be used from the first initialiser
// on; an action of another type makes its cast throw std::bad_cast.
AttackActionView::AttackActionView(GameManager& manager, BattleController& battleController,
                                   CharacterController& character, EntityAction& action)
    : CharacterActionViewBase(manager, battleController, character, action),
      _weaponViewDescription(manager.References().WeaponViews()[Action().Weapon().Id()]) {
    _subscriptions.Add<&AttackActionView::OnHit>(Action().OnHit, this);
    _subscriptions.Add<&AttackActionView::OnBreakWeapon>(Action().OnBreakWeapon, this);
}

void AttackActionView::OnStart() {
    PlayStartSound();
    UpdateAttackSpeed();
    _character.UpdateCurrentWeapon(false);
    Swing();
}

// A cleared action gives only OnDispose, and a finished one both, so each of the two lets go of
// the target.
void AttackActionView::OnComplete() { _character.SetTarget(nullptr); }
void AttackActionView::OnDispose() { _character.SetTarget(nullptr); }
void AttackActionView::OnHit(bool, bool blankShot) { _character.TargetHit(blankShot); }

void AttackActionView::PlayStartSound() {
    const IWeaponAttackAction& action = Action();
    const WeaponView& view = _weaponViewDescription;
    // The length of HitSounds bounds the other choices too: with 3 hit sounds, state 3 plays
    // nothing, not even the reload sound. A shorter list of empty sounds is caught in PlaySoundAt.
    if (action.CurrentIndexState() >= std::ssize(view.HitSounds())) return;
    if (IsReloading()) return _character.PlaySound(view.RechargeSound());
    PlaySoundAt(action.Target() ? view.HitSounds() : view.HitEmptySounds(), action.CurrentIndexState());
}

bool AttackActionView::IsReloading() const {
    return Action().HitState() == IWeaponAttackAction::ReloadHitState && Action().Weapon().IsRechargeable();
}

void AttackActionView::PlaySoundAt(const std::vector<std::string>& sounds, int index) const {
    // The sign is tested before the cast, since -1 would turn into a huge index.
    if (index >= 0 && index < std::ssize(sounds)) _character.PlaySound(sounds[static_cast<size_t>(index)]);
}

void AttackActionView::UpdateAttackSpeed() {
    Animator().SetAttackSpeed(Stat("attack_speed_modifier") * Action().Weapon().SpeedModifier());
}

void AttackActionView::Swing() {
    Animator().Attack(Action().HitState());
    if (CharacterController* target = _battleController.FindView(Action().Target()))
        _character.SetTarget(target);
}

// Moves what lies in the quick cell to another equipment cell that it fits; with no such cell, or
// nothing in the quick one, there is no move and no sound.
void AttackActionView::OnBreakWeapon() {
    const auto& cells = _character.ModelView().Equip();
    const auto quick = cells.find("quick");
    const IInventoryStack* stack = quick == cells.end() ? nullptr : quick->second->Stack();
    if (!stack) return;

    CharacterModel& model = _character.Model();
    const TagInventoryCell* cell = model.FindEquipInventoryCell(*stack);
    if (!cell || cell == quick->second) return;  // it fits nowhere else
    // std::stoi throws on an id that does not start with a number, so both cells need numeric ids
    // even though the map finds the quick one by name.
    model.Equip().DragItemTo(0, std::stoi(quick->second->Id()), model.Equip(), cell->InventoryIndex(),
                             std::stoi(cell->Id()), true);
    _manager.SoundManager->PlaySound("sounds_other_take_loot");
}

FollowAttackActionView::FollowAttackActionView(GameManager& manager, BattleController& battleController,
                                               CharacterController& character, EntityAction& action)
    : AttackActionView(manager, battleController, character, action) {
    _subscriptions.Add<&FollowAttackActionView::OnStartAttack>(
        dynamic_cast<FollowAttackAction&>(action).OnStartAttack, this);
}

void FollowAttackActionView::OnStartAttack() {
    // Later start events of the same action are ignored, so this handler swings and sounds once.
    if (std::exchange(_attackStarted, true)) return;
    PlayStartSound();
    UpdateAttackSpeed();
    Swing();
}

void AreaAttackActionView::OnStart() {
    AttackActionView::OnStart();
    ShowFields();
}

void AreaAttackActionView::ShowField(Vector3 position, Vector3 rotation, float radius, float angle) {
    auto* field = _manager.CacheManager->Take<CircleAreaFieldController>(CacheType::Object,
                                                                         CircleAreaFieldController::PoolKey);
    if (!field) return;
    field->Init(_manager, _character.IsPlayer(), position, rotation,
                dynamic_cast<WeaponAttackAction&>(Action()).AttackDamageSpeed(), radius, angle);
    _circleAreaFields.push_back({field, field->UseCount()});
}

void AreaAttackActionView::OnHit(bool critical, bool blankShot) {
    AttackActionView::OnHit(critical, blankShot);
    if (SfxInstanceController* splash = _character.CharacterContainer->AttackSplashSfx.Get()) splash->Play();
}

void AreaAttackActionView::OnDispose() {
    AttackActionView::OnDispose();
    // A dead attacker's fields go even when they would otherwise outlive the attack.
    if (FieldsOutliveAttack() && !_character.IsDead()) return;
    for (const auto& [field, use] : std::exchange(_circleAreaFields, {})) {
        // A pooled field may serve another attack by now. Stored with use 5 and now at 6, it is
        // left alone.
        if (field && field->UseCount() == use) field->Dispose();
    }
}

void RadiusAttackActionView::ShowFields() {
    ShowField(_character.Model().Position(), {0, 0, 0}, Action().AttackActionDescription().Radius(),
              FullCircle);
}

void ConeAttackActionView::ShowFields() {
    const auto& cone = Action().AttackActionDescription();
    const CharacterModel& attacker = _character.Model();
    Vector3 rotation = attacker.Rotation();
    // The action turns the attacker in its first tick, which may come after this.
    if (const CharacterModel* target = Action().Target())
        rotation.y = Heading(target->Position() - attacker.Position());
    ShowField(attacker.Position(), rotation, cone.Radius(), cone.Angle());
}

void BombardierAttackActionView::ShowFields() {
    const auto throwAt = [&](Vector3 point) {
        if (ThrownShell* shell = Animator().ThrowWeapon(point, Action().AttackDamageSpeed()))
            _shells.emplace_back(shell);
    };
    // Each zone gets its own field and shell; 3 zones give up to 3 of each, as the pool or the
    // throw may yield none.
    for (const Vector3 zone : Action().Zones()) {
        ShowField(zone, {0, 0, 0}, Action().AttackActionDescription().ShellRadius(), FullCircle);
        throwAt(zone);
    }
    // Without a target there is no zone, but the shell has to land somewhere.
    if (Action().Zones().empty()) throwAt(_character.CharacterContainer->Transfrom->ToWorld({0, 0, 4}));
}

void BombardierAttackActionView::OnHit(bool critical, bool blankShot) {
    if (_shells.empty()) return AreaAttackActionView::OnHit(critical, blankShot);
    AttackActionView::OnHit(critical, blankShot);  // the shells splash in place of the attacker
    // Emptied here, so OnDispose does not also destroy shells that have burst.
    for (const Handle<ThrownShell>& shell : std::exchange(_shells, {})) {
        if (shell) shell->Burst();
    }
}

void BombardierAttackActionView::OnDispose() {
    AreaAttackActionView::OnDispose();
    // What is left here was thrown but saw no hit, so it is removed without a burst.
    for (const Handle<ThrownShell>& shell : std::exchange(_shells, {})) {
        if (shell) shell->Object()->Destroy();
    }
}

// Leaves out the base version's sound and speed, which come with the first hit.
void MinigunAttackActionView::OnStart() {
    _character.UpdateCurrentWeapon(false);
    Swing();
    _subscriptions.Add<&MinigunAttackActionView::OnMisfire>(
        dynamic_cast<MinigunAttackAction&>(Action()).OnMisfire, this);
}

// Each hit starts the next swing, with the speed and the weapon read anew.
void MinigunAttackActionView::OnHit(bool critical, bool blankShot) {
    AttackActionView::OnHit(critical, blankShot);
    UpdateAttackSpeed();
    _character.UpdateCurrentWeapon(false);
    Swing();
    PlayStartSound();
}

// Unlike the base version, this ignores reloading and a missing target.
void MinigunAttackActionView::PlayStartSound() {
    PlaySoundAt(_weaponViewDescription.HitSounds(), Action().CurrentIndexState());
}

void MinigunAttackActionView::OnMisfire() { PlaySoundAt(_weaponViewDescription.HitEmptySounds(), 0); }

}  // namespace game
