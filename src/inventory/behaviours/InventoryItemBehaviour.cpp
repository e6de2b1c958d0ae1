/*
 * Carries out what using an item does: take a unit, change the character's stats, give a fixed or
 * a drawn item, or run several of these in order. Use performs the effect, while CheckRoom
 * predicts whether the items given would find a place, with one UseCheck passed along to count the
 * units consumed so far. Give and Fits are a pair that look at the given inventories first and the
 * character's own second, so a change to one needs the same change in the other.
 */
#include "inventory/behaviours/InventoryItemBehaviour.h"

#include "design/Factory.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/base/random/WeightedPick.h"
#include "rules/Rule.h"
#include "rules/randoms/RandomModel.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/resources/StaticResource.h"

#include <cmath>

namespace game {
namespace {

/// Whether the cell that holds `held` would accept `other` once it is empty.
bool CellAccepts(const Inventories& inventories, const IInventoryStack& held, const IInventoryStack& other) {
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            // Compared by address and not by id, because two cells can hold stacks of the same
            // item and only the cell of `held` matters.
            if (cell->Stack() == &held) return cell->Check(other);
        }
    }
    return false;
}

class NullInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    using InventoryItemBehaviour::InventoryItemBehaviour;
    void Use(IEntity&, IEntity&, Inventories&) const override {}
};

class CompositeInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    CompositeInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
        : InventoryItemBehaviour(node, stack) {
        for (const NodePtr& child : Raw::GetNodeList(node, "behaviours")) {
            // A child gets the same stack as its parent, so a nested "consume" takes from the item
            // being used. Children come from the same factory, so a composite can contain another.
            _behaviours.push_back(FactoryManager::Factory().Build<IInventoryItemBehaviour>(
                Raw::GetString(child, "type", ""), child, stack));
        }
    }
    void Use(IEntity& player, IEntity& character, Inventories& inventories) const override {
        for (const auto& behaviour : _behaviours) behaviour->Use(player, character, inventories);
    }
    bool CheckRoom(UseCheck& check) const override {
        // The same `check` goes through the children in design order, so a "consume" counts only
        // for the children after it. The search stops at the first child without room.
        return std::ranges::all_of(_behaviours,
                                   [&](const auto& behaviour) { return behaviour->CheckRoom(check); });
    }
    bool IsWasted(const IEntity& character) const override {
        // One wasted child is enough: food that only heals, followed by "consume", is wasted on a
        // character at full health.
        return std::ranges::any_of(_behaviours,
                                   [&](const auto& behaviour) { return behaviour->IsWasted(character); });
    }

 private:
    std::vector<std::unique_ptr<const IInventoryItemBehaviour>> _behaviours;
};

/// Takes one unit of the stack.
class ConsumeInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    using InventoryItemBehaviour::InventoryItemBehaviour;
    void Use(IEntity&, IEntity&, Inventories& inventories) const override { ConsumeOne(_stack, inventories); }
    bool CheckRoom(UseCheck& check) const override {
        // Needs no room itself. The count tells Fits whether the item's own cell will be free by
        // the time a later child gives something.
        ++check.consumed;
        return true;
    }
};

/// Raises "health" and "defecate", and lowers "hunger" and "thirst".
class FoodInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    FoodInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
        : InventoryItemBehaviour(node, stack),
          _health(Raw::GetInt(node, "health", 0)),
          _hunger(Raw::GetInt(node, "hunger", 0)),
          _thirst(Raw::GetInt(node, "thirst", 0)),
          _defecate(Raw::GetInt(node, "defecate", 0)) {}
    void Use(IEntity&, IEntity& character, Inventories&) const override {
        auto& stats = PartOf<ResourceCollection>(&character, "stats");
        const auto change = [&](std::string_view id, double diff) {
            // A zero effect does not touch the stats, so a character needs only those that its
            // food really changes.
            if (diff != 0) stats[id].SetAmount(stats[id].Amount() + diff);
        };
        change("health", _health);
        // The design states relief as a positive number: "hunger": 30 takes a hunger of 40 down to
        // 10.
        change("hunger", -1.0 * _hunger);
        change("thirst", -1.0 * _thirst);
        change("defecate", _defecate);
    }
    bool IsWasted(const IEntity& character) const override {
        // Only food that heals and relieves neither hunger nor thirst can be wasted. "defecate"
        // plays no part in this.
        if (_health <= 0 || _hunger > 0 || _thirst > 0) return false;
        auto& health = PartOf<ResourceCollection>(&character, "stats").Get<LimitedResource>("health");
        // With a maximum of 100, a health of 99.5 still leaves something to heal, so the item is
        // not wasted; at 100 it is.
        return health.Amount() >= health.Maximum();
    }

 private:
    int _health, _hunger, _thirst, _defecate;
};

/// Gives another item: the empty bottle.
class NewItemInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    NewItemInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
        : InventoryItemBehaviour(node, stack),
          _item(Raw::GetId(node, "item", "inventory_stacks")),
          _data(Raw::TryGetNode(node, "data")) {}
    void Use(IEntity&, IEntity& character, Inventories& inventories) const override {
        Give(_item, _data, character, inventories);
    }
    bool CheckRoom(UseCheck& check) const override { return Fits(_item, _data, check); }

 private:
    std::string _item;
    NodePtr _data;
};

/// One of the items that a box may hold. `Data` is the new stack's save node: its amount or its durability.
struct RandomInventoryItemDescription {
    explicit RandomInventoryItemDescription(const NodePtr& node)
        : ItemId(Raw::GetId(node, "item", "inventory_stacks")),
          Data(Raw::TryGetNode(node, "data")),
          Weight(Raw::GetFloat(node, "weight", 0)) {}

    std::string ItemId;
    NodePtr Data;
    // Relative to the other entries: a weight of 3 beside a weight of 1 takes three times the
    // share of the draw. An entry without the key gets 0.
    float Weight;
};

/// Gives one of several items by weight. The draw is seeded by a player resource that counts opened boxes, so
/// reloading the game changes nothing.
class RandomItemInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    RandomItemInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack)
        : InventoryItemBehaviour(node, stack), _random(Raw::GetId(node, "random", ResourceIds)) {
        for (const NodePtr& item : Raw::GetNodeList(node, "items")) _items.emplace_back(item);
    }
    void Use(IEntity& player, IEntity& character, Inventories& inventories) const override {
        StaticResource& opened = Counter(player);
        // Draws with the count before it grows, as CheckRoom does, so the item checked is the item
        // given. A count of 2.7 would seed with 2.
        const RandomInventoryItemDescription* item = GetItem(std::trunc(opened.Amount()));
        // Counted even when there is nothing to give.
        opened.SetAmount(opened.Amount() + 1);
        if (item) Give(item->ItemId, item->Data, character, inventories);
    }
    bool CheckRoom(UseCheck& check) const override {
        // Reads the counter without advancing it, so repeated checks look at the same item.
        const RandomInventoryItemDescription* item = GetItem(std::trunc(Counter(check.player).Amount()));
        return !item || Fits(item->ItemId, item->Data, check);
    }

 private:
    StaticResource& Counter(const IEntity& player) const {
        // The counter is the player's, even when another character uses the item. Boxes that name
        // the same resource share one sequence.
        return PartOf<ResourceCollection>(&player, "resources").Get<StaticResource>(_random);
    }
    /// Null without entries.
    const RandomInventoryItemDescription* GetItem(double seed) const {
        // WeightedPick returns a reference, so it needs at least one entry. The pointer returned
        // below stays good because the list does not change after construction.
        if (_items.empty()) return nullptr;
        const auto draw = static_cast<float>(SinRandomModel::At(seed));
        return &WeightedPick(_items, draw, &RandomInventoryItemDescription::Weight);
    }

    std::string _random;
    std::vector<RandomInventoryItemDescription> _items;
};

}  // namespace

void InventoryItemBehaviour::Give(const std::string& itemId, const NodePtr& data, IEntity& character,
                                  Inventories& inventories) {
    const auto stack = InventoryStack::Build(itemId, data);
    if (inventories.Add(*stack)) return;
    auto& bag = PartOf<Inventories>(&character, "inventories");
    // When the item is used from the character's own inventories, both names mean the same
    // container and there is no second place to try.
    if (&bag != &inventories) bag.Add(*stack);
}

bool InventoryItemBehaviour::Fits(const std::string& itemId, const NodePtr& data,
                                  const UseCheck& check) const {
    // A trial stack that is only asked about and not added anywhere.
    const auto stack = InventoryStack::Build(itemId, data);
    // With 1 unit left and one "consume" before this child, 1 >= 1 holds: the item's own cell will
    // be empty, so it only has to accept the new stack.
    if (check.consumed >= _stack.GetAmount() && CellAccepts(check.inventories, _stack, *stack)) return true;
    const auto& bag = PartOf<Inventories>(&check.character, "inventories");
    // Giving 3 stones when the inventories have space for 2 leaves a rest of 1, which the bag must
    // take. If both are full, the rest is 3 and the answer is false.
    const int rest = stack->GetAmount() - check.inventories.StackAmountFreeSpace(*stack);
    // The bag counts only if it is another container; otherwise the same space would be counted
    // twice.
    return rest <= 0 || (&bag != &check.inventories && rest <= bag.StackAmountFreeSpace(*stack));
}

void ConsumeOne(IInventoryStack& stack, Inventories& inventories) {
    // Read before the change: the old amount decides whether this was the last unit, not what
    // ChangeAmount leaves behind.
    const int amount = stack.GetAmount();
    stack.ChangeAmount(-1);
    if (amount <= 1) inventories.RemoveStack(stack);
}

void RegisterInventoryItemBehaviour(FactoryBuilder& factory) {
    // These are the values of "type" in "use_behaviour", and in the "behaviours" of a composite
    // too.
    factory.AddVariant<IInventoryItemBehaviour, NullInventoryItemBehaviour>("null");
    factory.AddVariant<IInventoryItemBehaviour, CompositeInventoryItemBehaviour>("composite");
    factory.AddVariant<IInventoryItemBehaviour, ConsumeInventoryItemBehaviour>("consume");
    factory.AddVariant<IInventoryItemBehaviour, FoodInventoryItemBehaviour>("food");
    factory.AddVariant<IInventoryItemBehaviour, NewItemInventoryItemBehaviour>("new_item");
    factory.AddVariant<IInventoryItemBehaviour, RandomItemInventoryItemBehaviour>("probability_reward");
}

}  // namespace game
