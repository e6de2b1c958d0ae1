#pragma once

#include "design/Description.h"

#include <utility>

namespace game {

/// How a weapon strikes. Its "type" chooses this class and the class of the action that does it.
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
    /// From edge to edge, in degrees.
    float Angle() const { return _angle; }

 private:
    float _radius, _angle;
};

class BombardierWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit BombardierWeaponAttackActionDescription(const NodePtr& node);
    /// From the target to where the shells fall, at least and at most.
    const std::pair<float, float>& DistanceRange() const { return _distanceRange; }
    /// Of shells.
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
    // Seconds of turning until it fires, of firing until it is too hot, and until it is cold again.
    double RotorStartTime() const { return _rotorStartTime; }
    double OverheatTime() const { return _overheatTime; }
    double CooldownTime() const { return _cooldownTime; }
    /// Seconds of firing that one second of rest makes good.
    double OverheatCooldownSpeedRatio() const { return _overheatTime / _cooldownTime; }

 private:
    double _rotorStartTime, _overheatTime, _cooldownTime;
};

class BowWeaponAttackActionDescription : public WeaponAttackActionDescription {
 public:
    explicit BowWeaponAttackActionDescription(const NodePtr& node);
    float ArrowSpeed() const { return _arrowSpeed; }
    /// From the archer to where an arrow falls that was drawn too long.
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
