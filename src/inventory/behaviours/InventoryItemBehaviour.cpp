#include "inventory/behaviours/InventoryItemBehaviour.h"

#include "inventory/IInventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IResourceCollection.h"
#include "rules/Rule.h"
#include "rules/randoms/RandomModel.h"
#include "rules/resources/StaticResource.h"

#include <cmath>

namespace game {

using Raw = RawNodeExtension;

void InventoryItemBehaviour::Give(const std::string& itemId, const NodePtr& data, IEntity& character,
                                  IInventories& inventories) {
    const auto stack = InventoryStack::Build(itemId, data);
    if (inventories.Add(*stack)) return;
    auto& bag = PartOf<IInventories>(&character, "inventories");
    if (&bag != &inventories) bag.Add(*stack);
}

CompositeInventoryItemBehaviour::CompositeInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
    : InventoryItemBehaviour(node, stack) {
    for (const NodePtr& child : Raw::GetNodeList(node, "behaviours")) {
        _behaviours.push_back(FactoryManager::Factory().Build<IInventoryItemBehaviour>(
            Raw::GetString(child, "type", ""), child, stack));
    }
}

void CompositeInventoryItemBehaviour::Use(IEntity& player, IEntity& character,
                                          IInventories& inventories) const {
    for (const auto& behaviour : _behaviours) behaviour->Use(player, character, inventories);
}

void ConsumeOne(IInventoryStack& stack, IInventories& inventories) {
    const int amount = stack.GetAmount();
    stack.ChangeAmount(-1);
    if (amount <= 1) inventories.RemoveStack(stack);
}

void ConsumeInventoryItemBehaviour::Use(IEntity&, IEntity&, IInventories& inventories) const {
    ConsumeOne(_stack, inventories);
}

FoodInventoryItemBehaviour::FoodInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
    : InventoryItemBehaviour(node, stack),
      _health(Raw::GetInt(node, "health", 0)),
      _hunger(Raw::GetInt(node, "hunger", 0)),
      _thirst(Raw::GetInt(node, "thirst", 0)),
      _defecate(Raw::GetInt(node, "defecate", 0)) {}

void FoodInventoryItemBehaviour::Use(IEntity&, IEntity& character, IInventories&) const {
    auto& stats = PartOf<IResourceCollection>(&character, "stats");
    const auto change = [&](std::string_view id, double diff) {
        if (diff != 0) stats[id].SetAmount(stats[id].Amount() + diff);
    };
    change("health", _health);
    change("hunger", -1.0 * _hunger);
    change("thirst", -1.0 * _thirst);
    change("defecate", _defecate);
}

NewItemInventoryItemBehaviour::NewItemInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
    : InventoryItemBehaviour(node, stack),
      _item(Raw::GetId(node, "item", "inventory_stacks")),
      _data(Raw::TryGetNode(node, "data")) {}

void NewItemInventoryItemBehaviour::Use(IEntity&, IEntity& character, IInventories& inventories) const {
    Give(_item, _data, character, inventories);
}

RandomInventoryItemDescription::RandomInventoryItemDescription(const NodePtr& node)
    : ItemId(Raw::GetId(node, "item", "inventory_stacks")),
      Data(Raw::TryGetNode(node, "data")),
      Weight(Raw::GetFloat(node, "weight", 0)) {}

RandomItemInventoryItemBehaviour::RandomItemInventoryItemBehaviour(const NodePtr& node,
                                                                   IInventoryStack& stack)
    : InventoryItemBehaviour(node, stack), _random(Raw::GetId(node, "random", ResourceIds)) {
    for (const NodePtr& item : Raw::GetNodeList(node, "items")) _items.emplace_back(item);
}

void RandomItemInventoryItemBehaviour::Use(IEntity& player, IEntity& character,
                                           IInventories& inventories) const {
    auto& opened = PartOf<IResourceCollection>(&player, "resources").Get<StaticResource>(_random);
    const RandomInventoryItemDescription* item = GetItem(std::trunc(opened.Amount()));
    opened.SetAmount(opened.Amount() + 1);
    if (item) Give(item->ItemId, item->Data, character, inventories);
}

const RandomInventoryItemDescription* RandomItemInventoryItemBehaviour::GetItem(double seed) const {
    if (_items.empty()) return nullptr;
    float total = 0;
    for (const auto& item : _items) total += item.Weight;
    const double draw = SinRandomModel::At(seed);
    float sum = 0;
    for (size_t i = 0; i + 1 < _items.size(); ++i) {
        sum += _items[i].Weight;
        if (draw <= sum / total) return &_items[i];
    }
    return &_items.back();
}

}  // namespace game
