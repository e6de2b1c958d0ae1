#pragma once

#include "inventory/IInventoryItemBehaviour.h"

#include <string>
#include <vector>

namespace game {

/// Takes one unit of a stack held by `inventories`, and empties its cell with the last one.
void ConsumeOne(IInventoryStack& stack, Inventories& inventories);

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class InventoryItemBehaviour : public IInventoryItemBehaviour {
 public:
    InventoryItemBehaviour(const NodePtr&, IInventoryStack& stack) : _stack(stack) {}

 protected:
    /// Gives the user an item of this kind. What fits neither `inventories` nor the character's bag is lost.
    static void Give(const std::string& itemId, const NodePtr& data, IEntity& character,
                     Inventories& inventories);

    /// Whether `Give` would place all of it.
    bool Fits(const std::string& itemId, const NodePtr& data, const UseCheck& check) const;

    IInventoryStack& _stack;
};

}  // namespace game
