#include "world/rules/TraderRewards.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "inventory/trade/TraderDescriptions.h"
#include "platform/base/Math.h"

namespace game {

std::unique_ptr<IRewardResult> ClearTraderReward::Award(IEntity* entity, const IArguments*) const {
    for (const auto& slot : PartOf<PlayerTraderModel>(entity, "trader").Items()) {
        if (slot->CheckTraderInfo()) slot->Clear();
    }
    return Nothing();
}

TraderSlotReward::TraderSlotReward(const NodePtr& node)
    : Reward(node), _slotIndex(Raw::GetInt(node, "slot_index", 0)) {}

PlayerTraderItemModel& TraderSlotReward::Slot(const IEntity* player) const {
    if (_slotIndex < 0 || _slotIndex >= PlayerTraderModel::TraderItemsCount) {
        throw std::out_of_range("there is no trader slot " + std::to_string(_slotIndex));
    }
    return *PartOf<PlayerTraderModel>(player, "trader").Items()[_slotIndex];
}

TraderReward::TraderReward(const NodePtr& node)
    : TraderSlotReward(node), _trader(Raw::GetId(node, "trader", "traders")) {}

std::unique_ptr<IRewardResult> TraderReward::Award(IEntity* entity, const IArguments* arguments) const {
    const TraderItemDescription& trader = References::Instance().Traders()[_trader];
    Slot(entity).SetTrader(&trader);
    trader.RecipeReward().Award(entity, arguments);
    return Nothing();
}

TraderRecipeReward::TraderRecipeReward(const NodePtr& node)
    : TraderSlotReward(node), _recipe(Raw::GetId(node, "recipe", "trader_recipes")) {}

std::unique_ptr<IRewardResult> TraderRecipeReward::Award(IEntity* entity, const IArguments* arguments) const {
    Slot(entity).SetRecipeId(_recipe);
    const TraderRecipeDescription& recipe = References::Instance().TraderRecipes()[_recipe];
    recipe.SetPriceReward().Award(entity, arguments);
    recipe.SetRewardReward().Award(entity, arguments);
    return Nothing();
}

TraderGoodsReward::TraderGoodsReward(const NodePtr& node, const NodePtr& goods)
    : TraderSlotReward(node),
      _stackId(Raw::GetId(goods, "stack_id", "inventory_stacks")),
      _amount(BuildRule<IAmount>(goods, "amount")) {}

TradeGoods TraderGoodsReward::Generate(const IEntity* entity, const IArguments* arguments) const {
    return {_stackId, TruncateToInt(_amount->Generate(entity, arguments))};
}

std::unique_ptr<IRewardResult> TraderRecipePriceReward::Award(IEntity* entity,
                                                              const IArguments* arguments) const {
    PlayerTraderItemModel& slot = Slot(entity);
    if (!slot.CheckTraderInfo()) slot.SetRecipePrice(Generate(entity, arguments));
    return Nothing();
}

std::unique_ptr<IRewardResult> TraderRecipeRewardReward::Award(IEntity* entity,
                                                               const IArguments* arguments) const {
    Slot(entity).SetRecipeReward(Generate(entity, arguments));
    return Nothing();
}

void RegisterTraderRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, TraderReward>("trader");
    factory.AddVariant<IReward, TraderRecipeReward>("trader_recipe");
    factory.AddVariant<IReward, TraderRecipePriceReward>("trader_recipe_price");
    factory.AddVariant<IReward, TraderRecipeRewardReward>("trader_recipe_reward");
    factory.AddVariant<IReward, ClearTraderReward>("clear_trader");
}

}  // namespace game
