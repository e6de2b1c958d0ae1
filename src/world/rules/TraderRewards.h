#pragma once

#include "rules/IAmount.h"
#include "rules/rewards/Reward.h"

namespace game {

class PlayerTraderItemModel;
struct TradeGoods;

// Rewards that fill the player's trader slots. They form a chain: "trader" awards the trader's recipe reward,
// usually a random "trader_recipe", which awards "trader_recipe_price" and "trader_recipe_reward".

/// Clears every complete slot. Award it before "trader", or the old price stays.
class ClearTraderReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

class TraderSlotReward : public Reward {
 public:
    explicit TraderSlotReward(const NodePtr& node);

 protected:
    PlayerTraderItemModel& Slot(const IEntity* player) const;

 private:
    int _slotIndex;
};

class TraderReward : public TraderSlotReward {
 public:
    explicit TraderReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _trader;
};

class TraderRecipeReward : public TraderSlotReward {
 public:
    explicit TraderRecipeReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _recipe;
};

class TraderGoodsReward : public TraderSlotReward {
 protected:
    /// `goods`: the node with "stack_id" and "amount".
    TraderGoodsReward(const NodePtr& node, const NodePtr& goods);
    TradeGoods Generate(const IEntity* entity, const IArguments* arguments) const;

 private:
    std::string _stackId;
    std::unique_ptr<const IAmount> _amount;
};

/// A complete slot keeps its price.
class TraderRecipePriceReward : public TraderGoodsReward {
 public:
    explicit TraderRecipePriceReward(const NodePtr& node)
        : TraderGoodsReward(node, RawNodeExtension::GetNode(node, "stack")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

class TraderRecipeRewardReward : public TraderGoodsReward {
 public:
    explicit TraderRecipeRewardReward(const NodePtr& node) : TraderGoodsReward(node, node) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

}  // namespace game
