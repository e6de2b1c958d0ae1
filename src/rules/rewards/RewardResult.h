#pragma once

#include "platform/base/Life.h"
#include "rules/IReward.h"

#include <string>
#include <vector>

namespace game {

class IEffect;

class RewardResult : public IRewardResult {
 public:
    explicit RewardResult(std::string type) : _type(std::move(type)) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// Nothing to report. From a reward that chooses among others it means that it chose none.
class EmptyRewardResult : public RewardResult {
 public:
    using RewardResult::RewardResult;
};

class CompositeRewardResult : public RewardResult {
 public:
    using Results = std::vector<std::unique_ptr<IRewardResult>>;

    CompositeRewardResult(std::string type, Results results)
        : RewardResult(std::move(type)), _rewardResults(std::move(results)) {}
    /// In the order of the award.
    const Results& RewardResults() const { return _rewardResults; }

 private:
    Results _rewardResults;
};

class StaticResourceRewardResult : public RewardResult {
 public:
    StaticResourceRewardResult(std::string type, std::string resourceId, double amount)
        : RewardResult(std::move(type)), _resourceId(std::move(resourceId)), _amount(amount) {}
    const std::string& ResourceId() const { return _resourceId; }
    /// What was given, not what there is now.
    double Amount() const { return _amount; }

 private:
    std::string _resourceId;
    double _amount;
};

class EffectRewardResult : public RewardResult {
 public:
    EffectRewardResult(std::string type, Handle<IEffect> effect)
        : RewardResult(std::move(type)), _effect(std::move(effect)) {}
    /// Empty once the effect is over.
    const Handle<IEffect>& Effect() const { return _effect; }

 private:
    Handle<IEffect> _effect;
};

class LimitedInventoryStackRewardResult : public RewardResult {
 public:
    LimitedInventoryStackRewardResult(std::string type, std::string stackId, int addAmount, int restAmount)
        : RewardResult(std::move(type)),
          _stackId(std::move(stackId)),
          _addAmount(addAmount),
          _restAmount(restAmount) {}
    const std::string& StackId() const { return _stackId; }
    int AddAmount() const { return _addAmount; }
    /// Found no room.
    int RestAmount() const { return _restAmount; }

 private:
    std::string _stackId;
    int _addAmount, _restAmount;
};

class InboxStackTakeRewardResult : public RewardResult {
 public:
    InboxStackTakeRewardResult(std::string type, int restCount)
        : RewardResult(std::move(type)), _restCount(restCount) {}
    /// Found no room.
    int RestCount() const { return _restCount; }

 private:
    int _restCount;
};

class ShopInboxRewardResult : public RewardResult {
 public:
    ShopInboxRewardResult(std::string type, std::string itemId, int amount)
        : RewardResult(std::move(type)), _itemId(std::move(itemId)), _amount(amount) {}
    const std::string& ItemId() const { return _itemId; }
    int Amount() const { return _amount; }

 private:
    std::string _itemId;
    int _amount;
};

}  // namespace game
