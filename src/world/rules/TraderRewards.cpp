/*
 * Fills a player's trader slot in steps: the trader, then a recipe, then the recipe's price and
 * the goods it gives. Each step writes its part into the slot and awards the next one, found in
 * the descriptions. Only the entity and the arguments are passed along. The slot number is not, so
 * each reward in a chain reads "slot_index" from its own node, and these must agree for the parts
 * to land in one slot.
 */
#include "design/Factory.h"
#include "design/References.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "inventory/trade/TraderDescriptions.h"
#include "platform/base/Math.h"
#include "rules/IAmount.h"
#include "rules/rewards/Reward.h"

namespace game {
namespace {

// Rewards that fill the player's trader slots. They form a chain: "trader" awards the trader's recipe reward,
// usually a random "trader_recipe", which awards "trader_recipe_price" and "trader_recipe_reward".

/// Clears every complete slot. Award it before "trader", or the old price stays.
class ClearTraderReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        for (const auto& slot : PartOf<PlayerTraderModel>(entity, "trader").Items()) {
            // An incomplete slot can be left alone, because TraderRecipePriceReward makes the same
            // test and will overwrite its price anyway.
            if (slot->CheckTraderInfo()) slot->Clear();
        }
        return Nothing();
    }
};

// Base of the rewards that work on one slot. Without "slot_index" they use slot 0.
class TraderSlotReward : public Reward {
 public:
    explicit TraderSlotReward(const NodePtr& node)
        : Reward(node), _slotIndex(Raw::GetInt(node, "slot_index", 0)) {}

 protected:
    PlayerTraderItemModel& Slot(const IEntity* player) const {
        // Checked on each award, before the index is used. With a count of n, 0 to n - 1 pass,
        // while -1 and n throw.
        if (_slotIndex < 0 || _slotIndex >= PlayerTraderModel::TraderItemsCount) {
            throw std::out_of_range("there is no trader slot " + std::to_string(_slotIndex));
        }
        return *PartOf<PlayerTraderModel>(player, "trader").Items()[_slotIndex];
    }

 private:
    int _slotIndex;
};

class TraderReward : public TraderSlotReward {
 public:
    explicit TraderReward(const NodePtr& node)
        : TraderSlotReward(node), _trader(Raw::GetId(node, "trader", "traders")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        const TraderItemDescription& trader = References::Instance().Traders()[_trader];
        // Goes first, so a bad slot index throws before any recipe is awarded. The slot receives
        // the address of the shared description, which is why the line above binds a reference and
        // not a copy.
        Slot(entity).SetTrader(&trader);
        // The result of the nested award is dropped, so the caller learns nothing about the recipe
        // chosen.
        trader.RecipeReward().Award(entity, arguments);
        return Nothing();
    }

 private:
    std::string _trader;
};

class TraderRecipeReward : public TraderSlotReward {
 public:
    explicit TraderRecipeReward(const NodePtr& node)
        : TraderSlotReward(node), _recipe(Raw::GetId(node, "recipe", "trader_recipes")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        Slot(entity).SetRecipeId(_recipe);
        const TraderRecipeDescription& recipe = References::Instance().TraderRecipes()[_recipe];
        // With the price first, the completeness test in TraderRecipePriceReward does not see
        // goods that this same award has just set.
        recipe.SetPriceReward().Award(entity, arguments);
        recipe.SetRewardReward().Award(entity, arguments);
        return Nothing();
    }

 private:
    std::string _recipe;
};

// Common part of the price and the goods received: an item id and a rule for its amount.
class TraderGoodsReward : public TraderSlotReward {
 protected:
    /// `goods`: the node with "stack_id" and "amount".
    TraderGoodsReward(const NodePtr& node, const NodePtr& goods)
        : TraderSlotReward(node),
          _stackId(Raw::GetId(goods, "stack_id", "inventory_stacks")),
          _amount(BuildRule<IAmount>(goods, "amount")) {}
    TradeGoods Generate(const IEntity* entity, const IArguments* arguments) const {
        // The amount rule runs anew on each award, so it may give a different number each time.
        // Fractions are cut off, not rounded: 2.9 becomes 2.
        return {_stackId, TruncateToInt(_amount->Generate(entity, arguments))};
    }

 private:
    std::string _stackId;
    std::unique_ptr<const IAmount> _amount;
};

/// A complete slot keeps its price.
class TraderRecipePriceReward : public TraderGoodsReward {
 public:
    // The price is read from the nested "stack" node, whereas TraderRecipeRewardReward finds the
    // same two keys in its own node.
    explicit TraderRecipePriceReward(const NodePtr& node)
        : TraderGoodsReward(node, RawNodeExtension::GetNode(node, "stack")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        PlayerTraderItemModel& slot = Slot(entity);
        // The amount is generated only if it will be used; a kept price does not run the rule.
        if (!slot.CheckTraderInfo()) slot.SetRecipePrice(Generate(entity, arguments));
        return Nothing();
    }
};

class TraderRecipeRewardReward : public TraderGoodsReward {
 public:
    explicit TraderRecipeRewardReward(const NodePtr& node) : TraderGoodsReward(node, node) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        // Replaces the goods without testing the slot, unlike the price.
        Slot(entity).SetRecipeReward(Generate(entity, arguments));
        return Nothing();
    }
};

}  // namespace

void RegisterTraderRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, TraderReward>("trader");
    factory.AddVariant<IReward, TraderRecipeReward>("trader_recipe");
    factory.AddVariant<IReward, TraderRecipePriceReward>("trader_recipe_price");
    factory.AddVariant<IReward, TraderRecipeRewardReward>("trader_recipe_reward");
    factory.AddVariant<IReward, ClearTraderReward>("clear_trader");
}

}  // namespace game
