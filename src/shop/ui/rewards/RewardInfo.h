#pragma once

#include "design/Namespace.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class FactoryBuilder;
class IReward;
class IRewardResult;

// Reward trees and their results, flattened into lists that a screen can show. A kind without an info class,
// and a thing without a view, give no entry.

/// One thing that was received.
struct SingleRewardResultInfo {
    std::string Id;  ///< of a resource or an item
    std::string SpriteId;
    double Amount = 0;
    std::string Name;         ///< a term
    std::string Description;  ///< a term
    std::string Material{};   ///< of the icon; empty for the default
};

/// One thing that a reward may give.
struct SingleRewardInfo : SingleRewardResultInfo {
    std::string GetFormattedAmount() const;

    bool ShowAmount = true;
    std::string AmountFormat{};  ///< the key of an IAmountFormatter; empty for "simple"
};

class IAmountFormatter {
 public:
    using Creation = std::unique_ptr<IAmountFormatter>(double amount);

    virtual ~IAmountFormatter() = default;
    virtual std::string GetFormattedAmount() const = 0;
};

/// Lists every candidate of a random reward. Requirements are tested once, when it is built.
class IRewardInfo {
 public:
    using Creation = std::unique_ptr<IRewardInfo>(const IReward& reward);

    static std::vector<SingleRewardInfo> Of(const IReward& reward);
    virtual ~IRewardInfo() = default;
    virtual const std::vector<SingleRewardInfo>& GetInfo() const = 0;
};

class IRewardResultInfo {
 public:
    using Creation = std::unique_ptr<IRewardResultInfo>(const IRewardResult& result);

    static std::vector<SingleRewardResultInfo> Of(const IRewardResult& result);
    virtual ~IRewardResultInfo() = default;
    virtual const std::vector<SingleRewardResultInfo>& GetInfo() const = 0;
};

void RegisterRewardInfos(FactoryBuilder& factory);

}  // namespace game
