#pragma once

#include "design/Description.h"
#include "rules/IReward.h"

namespace game {

/// A trader as one of the player's trader slots holds it.
class TraderItemDescription : public Description {
 public:
    TraderItemDescription(const std::string& id, const NodePtr& node);

    /// Awarded to the player when the trader enters a slot; it picks the offer.
    const IReward& RecipeReward() const { return *_recipeReward; }
    /// Id of the inventory that the player puts the payment into.
    const std::string& Inventory() const { return _inventory; }
    int InventoryIndex() const { return _inventoryIndex; }

 private:
    std::unique_ptr<const IReward> _recipeReward;
    std::string _inventory;
    int _inventoryIndex;
};

/// An offer of a trader.
class TraderRecipeDescription : public Description {
 public:
    TraderRecipeDescription(const std::string& id, const NodePtr& node);

    const IReward& SetPriceReward() const { return *_setPriceReward; }
    const IReward& SetRewardReward() const { return *_setRewardReward; }
    int TradeMaxCount() const { return _tradeMaxCount; }

 private:
    std::unique_ptr<const IReward> _setPriceReward, _setRewardReward;
    int _tradeMaxCount;
};

}  // namespace game
