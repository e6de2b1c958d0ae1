/*
 * Carries out one weapon attack, from building it to settling its result, and serves as the base
 * for the other kinds. `MakeAttack` constructs the class named by the weapon's description and
 * calls `Init`, which picks the animation variant, scales the times and starts watching the
 * weapon's cell. `Update` waits for the damage moment, lets `Strike` decide whether the blow
 * lands, then waits out the ending. A landed blow wears the weapon, goes through `DealDamage` and
 * ends with `SettleDeath`. A change in the weapon's cell cancels the action, unless the action
 * itself broke the weapon.
 */
#include "actors/actions/attacks/WeaponAttackAction.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/actions/movement/Steering.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "platform/base/random/Random.h"
#include "platform/physics/SceneQueries.h"
#include "platform/scene/Layers.h"
#include "rules/IAmount.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"

namespace game {
namespace {

/// The player's resources that a weapon's "default_modifier" may read as arguments: when damage boosts end.
constexpr std::string_view BoostResources[] = {"fist_weapon_default_modifier_ts",
                                               "melee_weapon_default_modifier_ts",
                                               "range_weapon_default_modifier_ts"};

/// Above the ground, of the raycast that looks for walls.
constexpr float WallRayHeight = 0.6f;

}  // namespace

bool IsWallBetween(Vector3 sourcePosition, Vector3 targetPosition) {
    const float distance = Distance(sourcePosition, targetPosition);
    // Two equal points have no direction to normalise, and nothing can stand between them.
    if (distance == 0) return false;
    // The ray is as long as the distance to the target, so a wall behind the target does not
    // count.
    const Ray ray{sourcePosition + Vector3(0, WallRayHeight, 0), Normalized(targetPosition - sourcePosition)};
    // A mask has one bit per layer: layer 5 becomes 32.
    const LayerMask walls = 1u << LayerByName("AttackCollider");
    return GameContext::Current().Scene().Raycast(ray, distance, walls).has_value();
}

Owned<IWeaponAttackAction> MakeAttack(CharacterModel& attacker, IEntity& player, IEntity& location,
                                      CharacterModel* target) {
    const WeaponAttackActionDescription& description = attacker.Weapon().AttackActionDescription();
    auto attack = FactoryManager::Factory().Build<IWeaponAttackAction>(description.Type(), attacker, player,
                                                                       location, target, description);
    // A separate step after construction, because a virtual call from the base constructor would
    // not reach the derived `Init`.
    attack->Init();
    return attack;
}

WeaponAttackAction::WeaponAttackAction(std::string_view type, CharacterModel& attacker, IEntity& player,
                                       IEntity& location, CharacterModel* target)
    : IWeaponAttackAction(type, attacker),
      _player(player),
      _location(location),
      _isPlayer(player.Get<CharacterModel>("character") == &attacker),
      _target(target),
      _weaponDescription(attacker.Weapon()),
      _avatarDescription(References::Instance().Avatars()[attacker.AvatarId()]) {
    const auto& resources = PartOf<ResourceCollection>(&player, "resources");
    // The amounts are read once, at construction; a boost that changes during the attack does not
    // affect its damage.
    for (const std::string_view id : BoostResources) _arguments.AddDouble(id, resources[id].Amount());
}

WeaponAttackAction::~WeaponAttackAction() = default;

CharacterModel* WeaponAttackAction::Target() const { return _target.Get(); }

void WeaponAttackAction::Init() {
    CharacterModel& attacker = Character();
    const std::vector<int32_t>& hitStates = Weapon().HitStates();
    _currentIndexState = Random::Shared().Int(0, static_cast<int>(hitStates.size()));
    // `at` checks the index, so an empty `HitStates` throws here instead of reading past the end.
    _hitState = hitStates.at(_currentIndexState);
    // Not any equipped item with the tag "weapon": fists must not wear a spare in the quick slot.
    _weaponStack = dynamic_cast<DurabilityInventoryStack*>(attacker.WeaponStack());
    // With a recharge count of 6, six attacks are counted and the seventh action is a reload,
    // which strikes nothing. `_currentIndexState` keeps the drawn variant even then.
    if (Weapon().IsRechargeable() && attacker.CountHit() >= Weapon().RechargeCount()) {
        _isRecharge = true;
        _hitState = ReloadHitState;
    }
    ScaleTimes();
    _follow = true;
    // The cell is remembered so that `Detach` unsubscribes from the very one used here.
    _weaponCell = attacker.WeaponCell();
    if (!_weaponCell) return;
    _weaponCell->StackAdded.Add<&WeaponAttackAction::OnWeaponCellChanged>(this);
    _weaponCell->StackRemoved.Add<&WeaponAttackAction::OnWeaponCellChanged>(this);
}

// A higher speed shortens all three times: 0.6 s at a combined speed of 1.5 takes 0.4 s. Held
// attacks call this again when the modifier changes; time already elapsed is not rescaled.
void WeaponAttackAction::ScaleTimes() {
    const float speed =
        static_cast<float>(Character().Stats()["attack_speed_modifier"].Amount()) * Weapon().SpeedModifier();
    _attackDamageSpeed = Weapon().AttackDamageTime() / speed;
    _attackEndingSpeed = Weapon().AttackEndingTime() / speed;
    _rechargingSpeed = Weapon().RechargingTime() / speed;
}

void WeaponAttackAction::Update(double deltaTime) {
    _elapsedTime += deltaTime;
    LookAtTarget();
    // A reload never reaches the strike below; it waits, clears the count and completes.
    if (_isRecharge) {
        if (_elapsedTime < _rechargingSpeed) return;
        Character().ClearAttackCount();
        return CallCompleted();
    }
    if (_elapsedTime >= _attackDamageSpeed && !_damaged) {
        const Blow blow = Strike();
        // Counted after any strike, also one that did not land; the attack reward below is
        // likewise given either way.
        if (Weapon().IsRechargeable()) Character().AddAttackCount();
        AwardAttackReward();
        CallHit(blow);
        _damaged = true;
        // Carries the excess into the ending phase. With 0.4 s to the damage and 0.3 s of ending,
        // a single update of 0.8 s strikes, keeps 0.4 s and completes at once.
        _elapsedTime -= _attackDamageSpeed;
    }
    if (_damaged && _elapsedTime >= _attackEndingSpeed) CallCompleted();
}

void WeaponAttackAction::LookAtTarget() {
    Character().ChangeSpeed(0);
    // The attacker keeps turning towards a moving target until a blow has landed, when `Strike`
    // clears `_follow`.
    if (_follow && _target) FaceTowards(Character(), _target->Position());
}

WeaponAttackAction::Blow WeaponAttackAction::Strike() {
    const CharacterModel* target = Target();
    // A blow that cannot land returns the default `Blow` before anything is spent: no durability,
    // no damage, and no second settling of a target that is already dead.
    if (!target || IsBehindWall(*target) || !HasHealth(*target)) return {};
    // The weapon may break and leave the character here. The damage below is unaffected, because
    // `Weapon()` is the description taken at construction, not what is held now.
    DecreaseDurability();
    // Judged before the damage, so the target's requirement sees its condition ahead of this blow.
    const bool critical = IsCritical(*target);
    HitBehaviour(Character().Position(), Weapon(), _hitState, critical);
    HitOverBehaviour();
    _follow = false;
    return {.critical = critical, .blankShot = false};
}

bool WeaponAttackAction::IsCritical(const CharacterModel& target) const {
    return Weapon().CriticalCharacterRequirement().Check(&Character()) &&
           Weapon().CriticalTargetRequirement().Check(&target);
}

bool WeaponAttackAction::IsBehindWall(const CharacterModel& target) const {
    return CheckWalls(target.Position(), Character().Position(), Weapon());
}

// Takes the target first, while `IsWallBetween` takes the source first. Both are plain vectors, so
// the compiler would not notice a swap.
bool WeaponAttackAction::CheckWalls(Vector3 targetPosition, Vector3 sourcePosition,
                                    const WeaponDescription&) const {
    return IsWallBetween(sourcePosition, targetPosition);
}

// The range can depend on the target's avatar. Once the target has left, the weapon's general
// range applies, so the result may change during one action.
float WeaponAttackAction::AttackRange() const {
    return _target ? Weapon().GetAttackRange(_target->AvatarId()) : Weapon().AttackRange();
}

void WeaponAttackAction::DecreaseDurability() {
    DurabilityInventoryStack* stack = _weaponStack.Get();
    if (!stack) return;
    stack->ChangeDurability(-Weapon().DurabilityPrice());
    // A stack that is not `Brokeable` stays equipped at zero durability.
    if (stack->Durability() != 0 || !stack->Brokeable()) return;
    _weaponBroken = true;  // first, so that the removal does not cancel this action
    Character().Equip().RemoveStack(*stack);
    CallBreakWeapon();
}

void WeaponAttackAction::AwardAttackReward() { _avatarDescription.AttackReward().Award(&Character()); }

void WeaponAttackAction::HitBehaviour(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState,
                                      bool critical) {
    HitTargetBehaviour(*_target, sourcePosition, weapon, hitState, critical);
}

void WeaponAttackAction::HitOverBehaviour() { HitOverTargetBehaviour(*_target); }

void WeaponAttackAction::HitTargetBehaviour(CharacterModel& target, Vector3 sourcePosition,
                                            const WeaponDescription& weapon, int hitState, bool critical) {
    DealDamage(target, CalculateDamage(target, critical), Character(), sourcePosition, weapon, hitState);
}

void WeaponAttackAction::HitOverTargetBehaviour(CharacterModel& target) {
    // Only a kill by the player's own character earns the kill reward; the target becomes loot in
    // either case.
    SettleDeath(target, _isPlayer ? &_player : nullptr);
}

// Fractions survive until the single truncation at the end. With 20 damage, an armour factor of
// 0.625, a default modifier of 1 and a critical one of 2, 12.5 becomes 25; truncating after the
// armour would give 24.
int WeaponAttackAction::CalculateDamage(const CharacterModel& target, bool critical) const {
    float damage = static_cast<float>(Weapon().Damage()) * ArmorFactor(target);
    damage *= static_cast<float>(Weapon().DefaultModifier().Generate(&Character(), &_arguments));
    if (critical) damage *= static_cast<float>(Weapon().CriticalModifier().Generate(&Character()));
    return TruncateToInt(damage);
}

void WeaponAttackAction::OnWeaponCellChanged(IInventoryCell&, IInventoryStack&) {
    if (!_weaponBroken) Cancel();
}

void WeaponAttackAction::CallCompleted() {
    // Unsubscribes first, so that changes to the cell made in response to the completion no longer
    // cancel this action.
    Detach();
    IWeaponAttackAction::CallCompleted();
}

void WeaponAttackAction::Detach() {
    if (!_weaponCell) return;
    _weaponCell->StackAdded.Remove<&WeaponAttackAction::OnWeaponCellChanged>(this);
    _weaponCell->StackRemoved.Remove<&WeaponAttackAction::OnWeaponCellChanged>(this);
}

}  // namespace game
