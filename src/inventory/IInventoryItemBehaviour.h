#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <memory>

namespace game {

class IEntity;
class IInventories;
class IInventoryStack;

/// What happens when an item is used: eaten, drunk, opened. Belongs to the stack that it was made for.
class IInventoryItemBehaviour {
 public:
    using Creation = std::unique_ptr<IInventoryItemBehaviour>(const NodePtr& node, IInventoryStack& stack);
    virtual ~IInventoryItemBehaviour() = default;

    /// `inventories` holds the stack. What the item gives goes there first, then into the character's bag.
    virtual void Use(IEntity& player, IEntity& character, IInventories& inventories) const = 0;
};

}  // namespace game
