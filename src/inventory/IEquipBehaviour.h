#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <memory>

namespace game {

class IEntity;
class IInventoryCell;
class IInventoryStack;

/// What an item does to the character who wears it. Stateless and owned by the item's description; what it
/// changes is saved with the character.
class IEquipBehaviour {
 public:
    using Creation = std::unique_ptr<IEquipBehaviour>(const NodePtr& node);
    virtual ~IEquipBehaviour() = default;

    /// Whether the item may be unequipped; `other` is the target cell, or null.
    virtual bool CheckRemove(IEntity* character, const IInventoryStack& stack,
                             const IInventoryCell* other) const = 0;
    /// Called after equipping, but not on loading.
    virtual void Weared(IEntity* character, IInventoryStack& stack) const = 0;
    /// Called before unequipping.
    virtual void Removed(IEntity* character, IInventoryStack& stack) const = 0;
    /// Its amount or durability changed while it was worn.
    virtual void Changed(IEntity* character, IInventoryStack& stack) const = 0;
};

}  // namespace game
