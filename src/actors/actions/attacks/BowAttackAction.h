#pragma once

#include "actors/actions/attacks/HeldAttackAction.h"

#include <memory>

namespace game {

class ArrowLocationAction;
class BowWeaponAttackActionDescription;

/// Draws while the attack is held and looses on release. A longer draw does more damage, too long a one
/// misses. Under "auto" the arrow leaves as soon as it can, which is also how an AI archer shoots.
class BowAttackAction : public HeldAttackAction {
 public:
    BowAttackAction(CharacterModel& attacker, IEntity& player, IEntity& location, CharacterModel* target,
                    const WeaponAttackActionDescription& description);

    /// Once, when the draw is long enough to shoot.
    Event<> OnOverchargeStarted;
    /// The handler prepares the arrow and adds it to the location's actions; without one it is dropped.
    Event<const std::shared_ptr<ArrowLocationAction>&> OnArrowLaunched;

    const BowWeaponAttackActionDescription& AttackActionDescription() const { return _description; }
    /// Seconds of the draw; after the shot, seconds since it.
    double ElapsedTime() const { return _localElapsedTime; }
    bool ShotComplete() const { return _shotComplete; }

    void Init() override;
    void Update(double deltaTime) override;

 private:
    bool CheckActionCancel() const;
    bool CanShot() const;
    void Shoot();
    void LaunchArrow();
    void OnAttackPressedChanged(IState& state) override;
    void Dispose() override;

    const BowWeaponAttackActionDescription& _description;
    bool _missShoot = false;
    bool _overchargeStarted = false;
    bool _shotComplete = false;
};

}  // namespace game
