#pragma once

#include "actors/actions/attacks/WeaponAttackAction.h"

#include <vector>

namespace game {

class BombardierWeaponAttackActionDescription;
class ConeWeaponAttackActionDescription;
class RadiusWeaponAttackActionDescription;

/// An area-of-effect attack: it strikes every living character in its area, the attacker's friends too. It
/// aims once, so its target can step aside. Like any blow it needs a living target behind no wall.
class AoeWeaponAttackAction : public WeaponAttackAction {
 public:
    void Update(double deltaTime) override;

 protected:
    using WeaponAttackAction::WeaponAttackAction;

    /// Fills `_enemies`. A character that is listed twice is struck twice.
    virtual void FindEnemies(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState) = 0;
    /// Those that can be struck within `radius` of a point: the player's character, then the location's.
    std::vector<CharacterModel*> EnemiesAround(Vector3 center, float radius) const;

    std::vector<CharacterModel*> _enemies;  // during the damage moment only

 private:
    void HitBehaviour(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState,
                      bool critical) override;
    void HitOverBehaviour() override;
    bool CheckEnemy(const CharacterModel& character) const;
    static bool CheckDistance(Vector3 characterPosition, Vector3 sourcePosition, float sqrRadius);
};

class RadiusWeaponAttackAction : public AoeWeaponAttackAction {
 public:
    RadiusWeaponAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                             CharacterModel* target, const WeaponAttackActionDescription& description);

    const RadiusWeaponAttackActionDescription& AttackActionDescription() const { return _description; }

 private:
    void FindEnemies(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState) override;

    const RadiusWeaponAttackActionDescription& _description;
};

class ConeWeaponAttackAction : public AoeWeaponAttackAction {
 public:
    ConeWeaponAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                           CharacterModel* target, const WeaponAttackActionDescription& description);

    const ConeWeaponAttackActionDescription& AttackActionDescription() const { return _description; }

 private:
    void FindEnemies(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState) override;
    bool CheckAngle(const CharacterModel& candidate) const;

    const ConeWeaponAttackActionDescription& _description;
};

/// Shells fall in a ring around the place where the target stood when the attack was made.
class BombardierWeaponAttackAction : public AoeWeaponAttackAction {
 public:
    BombardierWeaponAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location,
                                 CharacterModel* target, const WeaponAttackActionDescription& description);

    const BombardierWeaponAttackActionDescription& AttackActionDescription() const { return _description; }
    /// The impact points; none without a target.
    const std::vector<Vector3>& Zones() const { return _zones; }

    void Init() override;

 private:
    std::vector<Vector3> GenerateZones(Vector3 center) const;
    void FindEnemies(Vector3 sourcePosition, const WeaponDescription& weapon, int hitState) override;

    const BombardierWeaponAttackActionDescription& _description;
    std::vector<Vector3> _zones;
};

}  // namespace game
