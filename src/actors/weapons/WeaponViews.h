#pragma once

#include "design/Table.h"

#include <string>
#include <vector>

namespace game {

/// How a weapon looks and sounds, under its id. The sound lists have one entry per attack variant.
class WeaponView {
 public:
    WeaponView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    /// The animation set of a character that holds it.
    const std::string& AnimationId() const { return _animationId; }
    const std::vector<std::string>& HitSounds() const { return _hitSounds; }
    /// Of a blow into the air.
    const std::vector<std::string>& HitEmptySounds() const { return _hitEmptySounds; }
    const std::string& RechargeSound() const { return _rechargeSound; }
    /// A melee weapon.
    bool IsSteelarm() const { return _isSteelarm; }
    /// From how far the player's character notices enemies.
    float VisionRange() const { return _visionRange; }

 private:
    std::string _id;
    std::string _animationId;
    std::vector<std::string> _hitSounds, _hitEmptySounds;
    bool _isSteelarm;
    std::string _rechargeSound;
    float _visionRange;
};

class WeaponViews : public Table<const WeaponView> {
 public:
    explicit WeaponViews(const NodePtr& node);
};

}  // namespace game
