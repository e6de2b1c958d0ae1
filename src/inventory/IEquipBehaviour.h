#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <memory>

namespace game {

class IEntity;
class IInventoryCell;
class IInventoryStack;

/// What an item does to the character who wears it. Belongs to the description of the item, so one serves all
/// who wear it; what it changes is saved with the character.
class IEquipBehaviour {
 public:
    using Creation = std::unique_ptr<IEquipBehaviour>(const NodePtr& node);
    virtual ~IEquipBehaviour() = default;

    /// The item may be taken off; `other` is the cell where it would go, null for any other place.
    virtual bool CheckRemove(IEntity* character, const IInventoryStack& stack,
                             const IInventoryCell* other) const = 0;
    /// It has just been put on. Loading a character who wears it does not put it on again.
    virtual void Weared(IEntity* character, IInventoryStack& stack) const = 0;
    /// It is about to be taken off.
    virtual void Removed(IEntity* character, IInventoryStack& stack) const = 0;
    /// Its amount or durability changed while it was worn.
    virtual void Changed(IEntity* character, IInventoryStack& stack) const = 0;
};

}  // namespace game
