#pragma once

#include "rules/rewards/Reward.h"

#include <cstdint>

namespace game {

class IAmount;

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

class StaticResourceAmountReward : public Reward {
 public:
    explicit StaticResourceAmountReward(const NodePtr& node);
    ~StaticResourceAmountReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _resourceId;
    std::unique_ptr<const IAmount> _amount;
};

/// Sets a resource.
class StaticResourceSetReward : public Reward {
 public:
    explicit StaticResourceSetReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
    const std::string& ResourceId() const { return _resourceId; }
    int32_t Amount() const { return _amount; }

 private:
    std::string _resourceId;
    int32_t _amount;
};

class ClearCounterStaticResourceReward : public Reward {
 public:
    explicit ClearCounterStaticResourceReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _resourceId;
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

/// Adds to a resource of a vehicle, such as its fuel.
class TransportResourceReward : public Reward {
 public:
    explicit TransportResourceReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _resourceId;
    int32_t _amount;
};

class TransportResourceClearReward : public ClearCounterStaticResourceReward {
 public:
    using ClearCounterStaticResourceReward::ClearCounterStaticResourceReward;
};

/// Adds to a character's stat, clamped at 0.
class StatReward : public Reward {
 public:
    explicit StatReward(const NodePtr& node);
    ~StatReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _stat;
    std::unique_ptr<const IAmount> _amount;
};

/// Adds experience, which may complete several levels.
class ExperienceReward : public Reward {
 public:
    explicit ExperienceReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    int32_t _amount;
};

class FullEnergyReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

/// For the player's character.
class FullHealthReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

}  // namespace game
