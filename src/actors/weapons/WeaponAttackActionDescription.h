#pragma once

#include "design/Description.h"

#include <utility>

namespace game {

/// A weapon's attack. Its "type" selects both the description class and the action class.
class WeaponAttackActionDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<WeaponAttackActionDescription>(const NodePtr& node);
    explicit WeaponAttackActionDescription(const NodePtr& node) : TypedDescription("", node) {}
};

class SimpleWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    using WeaponAttackActionDescription::WeaponAttackActionDescription;
};

class FollowWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit FollowWeaponAttackActionDescription(const NodePtr& node);
    float FollowDistance() const { return _followDistance; }

 private:
    float _followDistance;
};

class RadiusWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit RadiusWeaponAttackActionDescription(const NodePtr& node);
    float Radius() const { return _radius; }

 private:
    float _radius;
};

class ConeWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit ConeWeaponAttackActionDescription(const NodePtr& node);
    float Radius() const { return _radius; }
    /// The full opening angle in degrees.
    float Angle() const { return _angle; }

 private:
    float _radius, _angle;
};

class BombardierWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit BombardierWeaponAttackActionDescription(const NodePtr& node);
    /// Minimum and maximum distance from the target to an impact point.
    const std::pair<float, float>& DistanceRange() const { return _distanceRange; }
    /// The number of shells.
    int Amount() const { return _amount; }
    float ShellRadius() const { return _shellRadius; }

 private:
    std::pair<float, float> _distanceRange;
    int _amount;
    float _shellRadius;
};

class MinigunAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit MinigunAttackActionDescription(const NodePtr& node);
    // Seconds to spin up, to overheat and to cool down.
    double RotorStartTime() const { return _rotorStartTime; }
    double OverheatTime() const { return _overheatTime; }
    double CooldownTime() const { return _cooldownTime; }
    /// Heat lost per second of cooling.
    double OverheatCooldownSpeedRatio() const { return _overheatTime / _cooldownTime; }

 private:
    double _rotorStartTime, _overheatTime, _cooldownTime;
};

class BowWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit BowWeaponAttackActionDescription(const NodePtr& node);
    float ArrowSpeed() const { return _arrowSpeed; }
    /// How far ahead of the archer a missed arrow lands.
    float MissShotDistance() const { return _missShotDistance; }
    double MissFireOverchargeTime() const { return _missFireOverchargeTime; }
    float MinChargeTime() const { return _minChargeTime; }
    float MaxChargeDamageMultiplier() const { return _maxChargeDamageMultiplier; }
    float HeadshotProbability() const { return _headshotProbability; }

 private:
    float _arrowSpeed, _missShotDistance;
    double _missFireOverchargeTime;
    float _minChargeTime, _maxChargeDamageMultiplier, _headshotProbability;
};

}  // namespace game
