/*
 * Keeps the player's trader slots, restores them from the save and carries out trades. A slot is
 * filled by setting the trader first and then the recipe, price and reward, because setting a
 * trader clears the recipe id and the trade count. A trade takes the price from the slot's own
 * inventory and puts the reward into the player's bag. The owning model listens to each slot's
 * Changed event and raises its own in turn.
 */
#include "inventory/trade/PlayerTraderModel.h"

#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/trade/TraderDescriptions.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace game {
namespace {

// Goods are saved as a pair of id and amount, so 3 pelts are ["pelt", 3]. WriteGoods has to keep
// the same order.
TradeGoods ReadGoods(const NodePtr& save, std::string_view key) {
    const ListPtr pair = Raw::GetObjectList(save, key);
    return {Raw::GetString(pair, 0, ""), Raw::GetInt(pair, 1, 0)};
}

ListPtr WriteGoods(const TradeGoods& goods) {
    ListPtr pair = JsonList::Make(2);
    pair->Add(goods.stackId);
    pair->Add(goods.amount);
    return pair;
}

Owned<IInventoryStack> BuildStack(const TradeGoods& goods) {
    auto stack = InventoryStack::Build(goods.stackId);
    stack->ChangeAmount(goods.amount);
    return stack;
}

}  // namespace

PlayerTraderItemModel::PlayerTraderItemModel(const References& references, const NodePtr& save)
    : _references(references) {
    const std::string trader = Raw::GetString(save, "trader", "");
    // A free slot is saved as an empty node, so there is nothing to read and the members keep
    // their defaults.
    if (trader.empty()) return;
    _traderItem = &references.Traders()[trader];
    _recipePrice = ReadGoods(save, "recipe_price");
    _recipeReward = ReadGoods(save, "recipe_reward");
    // Goes through the setter so that the restored inventory is subscribed to as well.
    SetInventories(MakeOwned<game::Inventories>(nullptr, Raw::GetNode(save, "inventories")));
    _recipeId = Raw::GetString(save, "recipe_id", "");
    _tradeCount = Raw::GetInt(save, "trade_count", 0);
}

PlayerTraderItemModel::~PlayerTraderItemModel() = default;

const std::vector<std::unique_ptr<IInventoryCell>>* PlayerTraderItemModel::InventoryCells() const {
    if (!_inventories) return nullptr;
    return &_inventories->InventoryParts().at(_traderItem->InventoryIndex())->Cells();
}

bool PlayerTraderItemModel::CheckTradeCount() const {
    // With a maximum of 3, counts 0 to 2 pass and 3 fails.
    return _tradeCount < _references.TraderRecipes()[_recipeId].TradeMaxCount();
}

bool PlayerTraderItemModel::CheckPrice() const {
    return _inventories->CheckStackAmount(_recipePrice->stackId, _recipePrice->amount);
}

bool PlayerTraderItemModel::CheckTrade(const IEntity* player) const {
    // The completeness check comes first because the later ones dereference the price, the reward
    // and the inventory.
    if (!CheckTraderInfo() || !CheckTradeCount() || !CheckPrice()) return false;
    const game::Inventories& bag = InventoriesOfCharacter(player, "inventories");
    // The reward has to fit whole: for 2 iron, room for 1 is a refusal, not a partial trade.
    return bag.StackAmountFreeSpace(*BuildStack(*_recipeReward)) >= _recipeReward->amount;
}

void PlayerTraderItemModel::Trade(IEntity* player) {
    if (!CheckTraderInfo()) throw std::logic_error("the trader slot has no offer");
    _inventories->RemoveStackAmount(_recipePrice->stackId, _recipePrice->amount);
    InventoriesOfCharacter(player, "inventories").Add(*BuildStack(*_recipeReward));
    ++_tradeCount;
    // Raised once goods and count are both updated, so listeners see the finished trade.
    Traded.Raise(*this);
    Changed.Raise(*this);
}

void PlayerTraderItemModel::SetTrader(const TraderItemDescription* trader) {
    Log(trader ? "TraderItem: New traderItem not_null" : "TraderItem: New traderItem null");
    Owned<game::Inventories> inventories;
    if (trader) {
        // Filled before the slot subscribes to it, so nothing raised during the setup reaches the
        // slot's listeners.
        inventories = MakeOwned<game::Inventories>(nullptr, JsonNode::Make());
        inventories->AddInventory(Inventory::Build(nullptr, trader->Inventory(), 0));
    }
    const TraderItemDescription* old = std::exchange(_traderItem, trader);
    _recipeId.clear();
    _tradeCount = 0;
    SetInventories(std::move(inventories));
    // Raised last, when the slot already shows the new trader, its own inventory, no recipe and a
    // count of 0.
    TraderChanged.Raise(*this, old, trader);
    Changed.Raise(*this);
}

void PlayerTraderItemModel::SetInventories(Owned<game::Inventories> inventories) {
    // The old inventory is unsubscribed before it is replaced, so that the slot follows only the
    // current one.
    if (_inventories) _inventories->InventoryChanged.Remove<&PlayerTraderItemModel::OnInventoryChanged>(this);
    _inventories = std::move(inventories);
    if (_inventories) _inventories->InventoryChanged.Add<&PlayerTraderItemModel::OnInventoryChanged>(this);
}

void PlayerTraderItemModel::SetRecipePrice(Goods price) {
    const Goods old = std::exchange(_recipePrice, price);
    RecipePriceChanged.Raise(*this, old, price);
    Changed.Raise(*this);
}

void PlayerTraderItemModel::SetRecipeReward(Goods reward) {
    const Goods old = std::exchange(_recipeReward, reward);
    RecipeRewardChanged.Raise(*this, old, reward);
    Changed.Raise(*this);
}

// Listeners get Changed four times, once from each setter and once at the end, and in between see
// a slot without a trader that still has a price or reward.
void PlayerTraderItemModel::Clear() {
    Log("TraderItem: Clear");
    SetTrader(nullptr);
    SetRecipePrice(std::nullopt);
    SetRecipeReward(std::nullopt);
    Changed.Raise(*this);
}

NodePtr PlayerTraderItemModel::Serialize() const {
    NodePtr node = JsonNode::Make();
    if (!CheckTraderInfo()) return node;
    node->Set("trader", _traderItem->Id());
    node->Set("recipe_price", WriteGoods(*_recipePrice));
    node->Set("recipe_reward", WriteGoods(*_recipeReward));
    node->Set("inventories", _inventories->Serialize());
    node->Set("recipe_id", _recipeId);
    node->Set("trade_count", _tradeCount);
    return node;
}

PlayerTraderModel::PlayerTraderModel(const References& references, const NodePtr& save) {
    std::vector<NodePtr> saved = Raw::GetNodeList(save, "items");
    // Pads with empty nodes or cuts the list to the fixed size: one saved entry gives one restored
    // slot and two free ones.
    saved.resize(TraderItemsCount, JsonNode::Make());
    for (const NodePtr& node : saved) {
        _items.push_back(std::make_unique<PlayerTraderItemModel>(references, node));
        _items.back()->Changed.Add<&PlayerTraderModel::OnItemChanged>(this);
    }
}

// The recipe id is tested too because a price can outlast its trader: SetTrader clears the id but
// leaves the price.
bool PlayerTraderModel::CheckRecipes() const {
    return std::ranges::any_of(
        _items, [](const auto& slot) { return !slot->RecipeId().empty() && slot->RecipePrice(); });
}

NodePtr PlayerTraderModel::Serialize() const {
    const ListPtr items = JsonList::Make(_items.size());
    for (const auto& slot : _items) items->Add(slot->Serialize());
    NodePtr node = JsonNode::Make(1);
    node->Set("items", items);
    return node;
}

}  // namespace game
