#pragma once

#include "design/Description.h"

#include <cstdint>
#include <map>
#include <vector>

namespace game {

class IAmount;
class IRequirement;
class WeaponAttackActionDescription;

/// What a weapon does, one entry of "weapons": fists, teeth and tools are weapons as well. Times are seconds
/// before scaling by the weapon's and the attacker's speed.
class WeaponDescription : public Description {
 public:
    WeaponDescription(const std::string& id, const NodePtr& node);
    ~WeaponDescription() override;

    /// Of one blow, before armour and modifiers.
    int Damage() const { return _damage; }
    /// Taken from the durability of the weapon by each attack.
    int DurabilityPrice() const { return _durabilityPrice; }

    /// From the start of an attack to the blow.
    float AttackDamageTime() const { return static_cast<float>(_attackDamageTime); }
    /// From the blow to the end.
    float AttackEndingTime() const { return _attackEndingTime; }
    float SpeedModifier() const { return static_cast<float>(_speedModifier); }

    /// In world units. `GetAttackRange` adds the offset for the target's avatar.
    float AttackRange() const { return static_cast<float>(_attackRange); }
    float GetAttackRange(std::string_view avatarId) const;

    /// It reloads after `RechargeCount` attacks.
    bool IsRechargeable() const { return _isRechargeable; }
    int RechargeCount() const { return _rechargeCount; }
    float RechargingTime() const { return _rechargingTime; }

    /// The attack variants; each attack picks one at random.
    const std::vector<int32_t>& HitStates() const { return _hitStates; }
    const WeaponAttackActionDescription& AttackActionDescription() const { return *_attackAction; }

    // A blow is critical when both pass, the attacker's and the target's.
    const IRequirement& CriticalCharacterRequirement() const { return *_criticalCharacterRequirement; }
    const IRequirement& CriticalTargetRequirement() const { return *_criticalTargetRequirement; }
    // The damage is multiplied by these. An arrow's ignores the default modifier.
    const IAmount& CriticalModifier() const { return *_criticalModifier; }
    const IAmount& DefaultModifier() const { return *_defaultModifier; }

    /// How much dirt a hit adds to the target.
    double CleanlinessPenalty() const { return _cleanlinessPenalty; }

 private:
    float _attackEndingTime;
    float _rechargingTime;
    int _rechargeCount;
    std::vector<int32_t> _hitStates;
    bool _isRechargeable;
    double _cleanlinessPenalty;
    int _damage;
    int _durabilityPrice;
    double _attackDamageTime, _attackRange, _speedModifier;
    std::unique_ptr<const WeaponAttackActionDescription> _attackAction;
    std::unique_ptr<const IRequirement> _criticalCharacterRequirement, _criticalTargetRequirement;
    std::unique_ptr<const IAmount> _criticalModifier, _defaultModifier;
    std::map<std::string, double, std::less<>> _customAttackRange;  // by avatar
};

}  // namespace game
