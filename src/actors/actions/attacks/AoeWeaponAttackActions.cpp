/*
 * Implements attacks that strike several characters at once. At the damage moment the shared base
 * asks the subclass to fill `_enemies`, strikes each entry, and later finishes each struck
 * character once. The subclasses differ in how they search: a circle, a circle narrowed to an
 * angle, or several small circles whose places are drawn in `Init`. All of them search through
 * `EnemiesAround`, which leaves out the attacker and the dead.
 */
#include "actors/actions/attacks/AoeWeaponAttackActions.h"

#include "actors/Characters.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/actions/movement/Steering.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "rules/Rule.h"

#include <algorithm>

namespace game {

void AoeWeaponAttackAction::Update(double deltaTime) {
    WeaponAttackAction::Update(deltaTime);
    // Cleared after the base update, so the first update still runs with the flag as it was set.
    _follow = false;
}

void AoeWeaponAttackAction::HitBehaviour(Vector3 sourcePosition, const WeaponDescription& weapon,
                                         int hitState, bool critical) {
    // Two of the searches append to the list, so without this an earlier blow's characters would
    // be struck again.
    _enemies.clear();
    FindEnemies(sourcePosition, weapon, hitState);
    for (CharacterModel* enemy : _enemies)
        HitTargetBehaviour(*enemy, sourcePosition, weapon, hitState, critical);
}

void AoeWeaponAttackAction::HitOverBehaviour() {
    // Moved out first, so `_enemies` is empty before any follow-up runs and keeps no pointers past
    // the blow.
    const std::vector<CharacterModel*> struck = std::exchange(_enemies, {});
    for (auto enemy = struck.begin(); enemy != struck.end(); ++enemy) {
        // True only for the first occurrence: a list of A, B, A is finished for A and B once each,
        // though A was struck twice.
        if (std::find(struck.begin(), enemy, *enemy) == enemy) HitOverTargetBehaviour(**enemy);
    }
}

std::vector<CharacterModel*> AoeWeaponAttackAction::EnemiesAround(Vector3 center, float radius) const {
    std::vector<CharacterModel*> found = PartOf<Characters>(&_location, "characters").Items();
    found.insert(found.begin(), &PartOf<CharacterModel>(&_player, "character"));
    std::erase_if(found, [&](const CharacterModel* candidate) {
        // Compares squares to spare a root: for a radius of 5 the squared distance must be below
        // 25, so a character exactly 5 away is outside.
        return !CheckEnemy(*candidate) || !CheckDistance(candidate->Position(), center, radius * radius);
    });
    return found;
}

bool AoeWeaponAttackAction::CheckEnemy(const CharacterModel& character) const {
    return &character != &Character() && HasHealth(character);
}

bool AoeWeaponAttackAction::CheckDistance(Vector3 characterPosition, Vector3 sourcePosition,
                                          float sqrRadius) {
    return SqrDistance(characterPosition, sourcePosition) < sqrRadius;
}

// The description must be of the matching class, or the cast throws std::bad_cast. The other two
// constructors keep the same rule.
RadiusWeaponAttackAction::RadiusWeaponAttackAction(CharacterModel& attacker, IEntity& player,
                                                   IEntity& location, CharacterModel* target,
                                                   const WeaponAttackActionDescription& description)
    : AoeWeaponAttackAction("radius_attack", attacker, player, location, target),
      _description(dynamic_cast<const RadiusWeaponAttackActionDescription&>(description)) {}

void RadiusWeaponAttackAction::FindEnemies(Vector3 sourcePosition, const WeaponDescription&, int) {
    _enemies = EnemiesAround(sourcePosition, _description.Radius());
}

ConeWeaponAttackAction::ConeWeaponAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                                               CharacterModel* target,
                                               const WeaponAttackActionDescription& description)
    : AoeWeaponAttackAction("cone_attack", attacker, player, location, target),
      _description(dynamic_cast<const ConeWeaponAttackActionDescription&>(description)) {}

void ConeWeaponAttackAction::FindEnemies(Vector3 sourcePosition, const WeaponDescription&, int) {
    for (CharacterModel* candidate : EnemiesAround(sourcePosition, _description.Radius())) {
        if (CheckAngle(*candidate)) _enemies.push_back(candidate);
    }
}

// The angle is the full width of the cone, so half of it lies on each side: 90 accepts up to 45
// off the facing direction, the limit included. It is measured from the attacker, whereas the
// radius is measured from the source position.
bool ConeWeaponAttackAction::CheckAngle(const CharacterModel& candidate) const {
    const Vector3 towards = candidate.Position() - Character().Position();
    return AngleBetween(Facing(Character()), towards) <= _description.Angle() * 0.5f;
}

BombardierWeaponAttackAction::BombardierWeaponAttackAction(CharacterModel& attacker, IEntity& player,
                                                           IEntity& location, CharacterModel* target,
                                                           const WeaponAttackActionDescription& description)
    : AoeWeaponAttackAction("bombardier_attack", attacker, player, location, target),
      _description(dynamic_cast<const BombardierWeaponAttackActionDescription&>(description)) {}

void BombardierWeaponAttackAction::Init() {
    AoeWeaponAttackAction::Init();
    // Drawn once here, so later movement of the target does not shift the zones. Without a target
    // the list stays empty and the attack finds nobody.
    if (const CharacterModel* target = Target()) _zones = GenerateZones(target->Position());
}

std::vector<Vector3> BombardierWeaponAttackAction::GenerateZones(Vector3 center) const {
    std::vector<Vector3> zones;
    // Integer division drops the remainder: 7 shells get a step of 51, the last lies at 306, and
    // the gap back to the first is 54.
    const int step = 360 / _description.Amount();  // whole degrees
    const auto [nearest, farthest] = _description.DistanceRange();
    for (int i = 0; i < _description.Amount(); ++i) {
        const Vector3 direction = AngleAxis(static_cast<float>(step * i), {0, 1, 0}) * Vector3(1, 0, 0);
        // The direction is turned about the vertical axis, so zones keep the centre's height. Each
        // shell draws its own distance.
        zones.push_back(center + direction * Random::Shared().Float(nearest, farthest));
    }
    return zones;
}

// The source position plays no part. Where zones overlap, a character is listed once for each zone
// that covers it, and takes a blow for each.
void BombardierWeaponAttackAction::FindEnemies(Vector3, const WeaponDescription&, int) {
    for (const Vector3& zone : _zones) {
        for (CharacterModel* enemy : EnemiesAround(zone, _description.ShellRadius()))
            _enemies.push_back(enemy);
    }
}

}  // namespace game
