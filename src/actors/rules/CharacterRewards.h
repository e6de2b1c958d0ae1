#pragma once

#include "rules/rewards/Reward.h"

#include <set>

namespace game {

class IAmount;
class IRequirement;

// Rewards that damage, remove or spawn characters.

/// Rewards each character of a location.
class LocationAllCharactersReward : public Reward {
 public:
    explicit LocationAllCharactersReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IReward> _reward;
};

/// Deals weaponless damage to a character, which may kill it.
class DamageReward : public Reward {
 public:
    explicit DamageReward(const NodePtr& node);
    ~DamageReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IAmount> _amount;
};

/// Removes characters from a location: those of certain avatars that meet the requirement.
class LocationClearAvatarsReward : public Reward {
 public:
    explicit LocationClearAvatarsReward(const NodePtr& node);
    ~LocationClearAvatarsReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::set<std::string, std::less<>> _avatars;
};

/// Spawns a corpse at the position in the named arguments.
class LocationDeadAvatarReward : public Reward {
 public:
    explicit LocationDeadAvatarReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _avatar;
    std::string _xArgument, _yArgument, _zArgument;
};

}  // namespace game
