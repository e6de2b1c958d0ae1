#pragma once

#include "actors/actions/attacks/WeaponAttackAction.h"
#include "actors/actions/movement/Steering.h"

#include <vector>

namespace game {

class FollowWeaponAttackActionDescription;

/// An attack on the run: the attacker chases its target, starts the blow on first coming within range, and
/// keeps chasing while it strikes. It never reloads and awards no attack reward.
class FollowAttackAction : public WeaponAttackAction {
 public:
    FollowAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location, CharacterModel* target,
                       const WeaponAttackActionDescription& description);

    /// Once, when the blow starts.
    Event<> OnStartAttack;

    const FollowWeaponAttackActionDescription& AttackActionDescription() const { return _description; }

    void Init() override;
    void Update(double deltaTime) override;

 private:
    /// False when the goal cannot be reached.
    bool Plan(Vector3 from, Vector3 goal);
    /// Both return whether the target is in range afterwards.
    bool Advance(const CharacterModel& target, Vector3 goal, double deltaTime);
    bool Halt(const CharacterModel& target);
    /// Moves the speed ramp up or down; units per second.
    float GetSpeed(bool isUp, double deltaTime);
    void UpdateBlow(double deltaTime);
    void CallBreakWeapon() override {}

    const FollowWeaponAttackActionDescription& _description;
    double _elapsedTime = PathFindingRate;  // since the last planning
    double _elapsedAttackTime = 0;
    std::vector<Vector3> _path;
    size_t _nextWaypointIndex = 0;
    Vector3 _directionOffset{0, 0, 0};
    bool _isStartAttack = false;
    double _smoothMovementStartTime = 0;
    double _speedNormilaze = 0;  // the normalised speed, 0 to 1
};

}  // namespace game
