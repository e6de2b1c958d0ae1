#pragma once

#include "inventory/IInventoryItemBehaviour.h"

#include <string>
#include <vector>

namespace game {

class StaticResource;

/// Takes one unit of a stack held by `inventories`, and empties its cell with the last one.
void ConsumeOne(IInventoryStack& stack, IInventories& inventories);

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class InventoryItemBehaviour : public IInventoryItemBehaviour {
 public:
    InventoryItemBehaviour(const NodePtr&, IInventoryStack& stack) : _stack(stack) {}

 protected:
    /// Gives the user an item of this kind. What fits neither `inventories` nor the character's bag is lost.
    static void Give(const std::string& itemId, const NodePtr& data, IEntity& character,
                     IInventories& inventories);

    /// Whether `Give` would place all of it.
    bool Fits(const std::string& itemId, const NodePtr& data, const UseCheck& check) const;

    IInventoryStack& _stack;
};

class NullInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    using InventoryItemBehaviour::InventoryItemBehaviour;
    void Use(IEntity&, IEntity&, IInventories&) const override {}
};

class CompositeInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    CompositeInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack);
    void Use(IEntity& player, IEntity& character, IInventories& inventories) const override;
    bool CheckRoom(UseCheck& check) const override;

 private:
    std::vector<std::unique_ptr<const IInventoryItemBehaviour>> _behaviours;
};

/// Takes one unit of the stack.
class ConsumeInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    using InventoryItemBehaviour::InventoryItemBehaviour;
    void Use(IEntity& player, IEntity& character, IInventories& inventories) const override;
    bool CheckRoom(UseCheck& check) const override;
};

/// Raises "health" and "defecate", and lowers "hunger" and "thirst".
class FoodInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    FoodInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack);
    void Use(IEntity& player, IEntity& character, IInventories& inventories) const override;

 private:
    int _health, _hunger, _thirst, _defecate;
};

/// Gives another item: the empty bottle.
class NewItemInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    NewItemInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack);
    void Use(IEntity& player, IEntity& character, IInventories& inventories) const override;
    bool CheckRoom(UseCheck& check) const override;

 private:
    std::string _item;
    NodePtr _data;
};

/// One of the items that a box may hold. `Data` is the new stack's save node: its amount or its durability.
struct RandomInventoryItemDescription {
    explicit RandomInventoryItemDescription(const NodePtr& node);

    std::string ItemId;
    NodePtr Data;
    float Weight;
};

/// Gives one of several items by weight. The draw is seeded by a player resource that counts opened boxes, so
/// reloading the game changes nothing.
class RandomItemInventoryItemBehaviour : public InventoryItemBehaviour {
 public:
    RandomItemInventoryItemBehaviour(const NodePtr& node, IInventoryStack& stack);
    void Use(IEntity& player, IEntity& character, IInventories& inventories) const override;
    bool CheckRoom(UseCheck& check) const override;

 private:
    StaticResource& Counter(const IEntity& player) const;
    /// Null without entries.
    const RandomInventoryItemDescription* GetItem(double seed) const;

    std::string _random;
    std::vector<RandomInventoryItemDescription> _items;
};

}  // namespace game
