#pragma once

#include "rules/rewards/Reward.h"

#include <cstdint>

namespace game {

// Rewards that change resources and stats. They write through the resource itself, so its limits, its saving
// and its events apply.

/// Adds to a resource.
class StaticResourceReward : public Reward {
 public:
    explicit StaticResourceReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::string& ResourceId() const { return _resourceId; }
    int32_t Amount() const { return _amount; }

 private:
    std::string _resourceId;
    int32_t _amount;
};

/// Starts a cooldown: the resource then holds the server time of its end.
class CooldownStaticResourceReward : public Reward {
 public:
    explicit CooldownStaticResourceReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::string& ResourceId() const { return _resourceId; }
    /// In seconds.
    double Period() const { return _period; }
    void SetResourceId(std::string id) { _resourceId = std::move(id); }
    void SetPeriod(double period) { _period = period; }

 private:
    std::string _resourceId;
    double _period;
};

}  // namespace game
