#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

class IEntity;
class IInventoryCell;
class Inventories;
class References;
class TraderItemDescription;

/// One side of a trader's offer.
struct TradeGoods {
    std::string stackId;
    int amount = 0;

    bool operator==(const TradeGoods&) const = default;
};

/// A trader slot. The player pays by putting goods into the slot's own inventory and then trades. Rewards of
/// the design data fill and clear it (`TraderRewards.h`).
class PlayerTraderItemModel : public IModel, public ISerializableNode {
 public:
    using Goods = std::optional<TradeGoods>;

    PlayerTraderItemModel(const References& references, const NodePtr& save);
    ~PlayerTraderItemModel() override;

    /// Null while the slot is free, as are `Inventories` and `InventoryCells`.
    const TraderItemDescription* TraderItem() const { return _traderItem; }
    game::Inventories* Inventories() const { return _inventories.get(); }
    const std::vector<std::unique_ptr<IInventoryCell>>* InventoryCells() const;
    /// Empty until an offer is picked.
    const std::string& RecipeId() const { return _recipeId; }
    const Goods& RecipePrice() const { return _recipePrice; }
    const Goods& RecipeReward() const { return _recipeReward; }
    int TradeCount() const { return _tradeCount; }

    /// Trader, price and reward are all set.
    bool CheckTraderInfo() const { return _traderItem && _recipePrice && _recipeReward; }
    /// The offer has trades left. Needs a `RecipeId`.
    bool CheckTradeCount() const;
    /// The price lies in the slot.
    bool CheckPrice() const;
    /// There are trades left, the price is paid, and the bag has room for the reward.
    bool CheckTrade(const IEntity* player) const;
    /// Checks nothing: call `CheckTrade` first.
    void Trade(IEntity* player);

    /// Drops whatever the player left in the slot and restarts the trade count. Keeps price and reward.
    void SetTrader(const TraderItemDescription* trader);
    void SetRecipeId(std::string id) { _recipeId = std::move(id); }
    void SetRecipePrice(Goods price);
    void SetRecipeReward(Goods reward);
    void Clear();

    /// A snapshot; empty unless the offer is complete.
    NodePtr Serialize() const override;

    // With the old and the new value.
    Event<PlayerTraderItemModel&, const Goods&, const Goods&> RecipePriceChanged, RecipeRewardChanged;
    Event<PlayerTraderItemModel&, const TraderItemDescription*, const TraderItemDescription*> TraderChanged;
    Event<PlayerTraderItemModel&> Traded;
    /// The trader left successfully. Nothing raises it.
    Event<PlayerTraderItemModel&> SuccessfulyLeaved;
    /// Raised after each of the others and when the slot's inventory changes.
    Event<PlayerTraderItemModel&> Changed;

 private:
    void SetInventories(Owned<game::Inventories> inventories);
    void OnInventoryChanged(game::Inventories&) { Changed.Raise(*this); }

    const References& _references;
    Owned<game::Inventories> _inventories;
    Goods _recipePrice, _recipeReward;
    const TraderItemDescription* _traderItem = nullptr;
    int _tradeCount = 0;
    std::string _recipeId;
};

/// The "trader" of the player: a fixed number of slots.
class PlayerTraderModel : public IModel, public ISerializableNode {
 public:
    static constexpr int TraderItemsCount = 3;

    PlayerTraderModel(const References& references, const NodePtr& save);

    const std::vector<std::unique_ptr<PlayerTraderItemModel>>& Items() const { return _items; }
    /// Some slot has an offer.
    bool CheckRecipes() const;

    /// A snapshot.
    NodePtr Serialize() const override;

    Event<PlayerTraderModel&> Changed;

 private:
    void OnItemChanged(PlayerTraderItemModel&) { Changed.Raise(*this); }

    std::vector<std::unique_ptr<PlayerTraderItemModel>> _items;
};

}  // namespace game
