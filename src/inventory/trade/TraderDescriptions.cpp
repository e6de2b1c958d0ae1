/*
 * Reads where a trader takes its payment and which rewards set up the offer, its price and its
 * reward.
 */
#include "inventory/trade/TraderDescriptions.h"

#include "rules/Rule.h"

namespace game {

TraderItemDescription::TraderItemDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _recipeReward(BuildRule<IReward>(node, "recipe_reward")),
      _inventory(Raw::GetId(node, "inventory", "inventories")),
      _inventoryIndex(Raw::GetInt(node, "inventory_index", 0)) {}

// Without "trade_max_count" the limit is 0, so the slot's check, 0 < 0, refuses even the first
// trade.
TraderRecipeDescription::TraderRecipeDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _setPriceReward(BuildRule<IReward>(node, "set_price_reward")),
      _setRewardReward(BuildRule<IReward>(node, "set_reward_reward")),
      _tradeMaxCount(Raw::GetInt(node, "trade_max_count", 0)) {}

}  // namespace game
