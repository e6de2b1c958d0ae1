/*
 * Carries back to the caller what an award gave, as plain data. A reward passes in its own type
 * string together with the details, and the caller reads the type or casts to the concrete class
 * to reach the rest. The type is the key from the design data, so one result class can appear
 * under several types. Strings and numbers are held by value, composite results own their parts,
 * and an effect is referred to through a handle.
 */
#pragma once

#include "platform/base/Life.h"
#include "rules/IReward.h"

#include <string>
#include <vector>

namespace game {

// A declaration is enough here, as the header only names the type inside a handle.
class IEffect;

class RewardResult : public IRewardResult {
 public:
    // Takes the string by value and moves it, so the result does not depend on the lifetime of the
    // reward that made it.
    explicit RewardResult(std::string type) : _type(std::move(type)) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// Nothing to report. From a combinator it means that no child was awarded.
class EmptyRewardResult : public RewardResult {
 public:
    using RewardResult::RewardResult;
};

// Owns one result for each child, including those that had nothing to report, so it can be moved
// but not copied.
class CompositeRewardResult : public RewardResult {
 public:
    using Results = std::vector<std::unique_ptr<IRewardResult>>;

    CompositeRewardResult(std::string type, Results results)
        : RewardResult(std::move(type)), _rewardResults(std::move(results)) {}
    /// In award order.
    const Results& RewardResults() const { return _rewardResults; }

 private:
    Results _rewardResults;
};

// The amount is a double, which holds the 32-bit integers of the design data exactly. It is
// negative when the reward took something away.
class StaticResourceRewardResult : public RewardResult {
 public:
    StaticResourceRewardResult(std::string type, std::string resourceId, double amount)
        : RewardResult(std::move(type)), _resourceId(std::move(resourceId)), _amount(amount) {}
    const std::string& ResourceId() const { return _resourceId; }
    /// The awarded amount, not the new total.
    double Amount() const { return _amount; }
    // The setters change only this report; the resource itself is not touched.
    void SetResourceId(std::string id) { _resourceId = std::move(id); }
    void SetAmount(double amount) { _amount = amount; }

 private:
    std::string _resourceId;
    double _amount;
};

// The result may outlive the effect, so check the handle at each use instead of keeping a pointer
// from it.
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
    // Both amounts are stored as given and are not checked against each other, so the reward has
    // to work them out beforehand.
    LimitedInventoryStackRewardResult(std::string type, std::string stackId, int addAmount, int restAmount)
        : RewardResult(std::move(type)),
          _stackId(std::move(stackId)),
          _addAmount(addAmount),
          _restAmount(restAmount) {}
    const std::string& StackId() const { return _stackId; }
    int AddAmount() const { return _addAmount; }
    /// The units that did not fit.
    int RestAmount() const { return _restAmount; }

 private:
    std::string _stackId;
    int _addAmount, _restAmount;
};

// A count of 0 means that everything fitted.
class InboxStackTakeRewardResult : public RewardResult {
 public:
    InboxStackTakeRewardResult(std::string type, int restCount)
        : RewardResult(std::move(type)), _restCount(restCount) {}
    /// The units that did not fit.
    int RestCount() const { return _restCount; }
    // Lets the count be corrected after construction without building a new result.
    void SetRestCount(int count) { _restCount = count; }

 private:
    int _restCount;
};

// Names an item and a number of units. Neither is checked here, and both can be replaced later
// through the setters.
class ShopInboxRewardResult : public RewardResult {
 public:
    ShopInboxRewardResult(std::string type, std::string itemId, int amount)
        : RewardResult(std::move(type)), _itemId(std::move(itemId)), _amount(amount) {}
    const std::string& ItemId() const { return _itemId; }
    int Amount() const { return _amount; }
    void SetItemId(std::string id) { _itemId = std::move(id); }
    void SetAmount(int amount) { _amount = amount; }

 private:
    std::string _itemId;
    int _amount;
};

}  // namespace game
