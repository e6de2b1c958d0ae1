#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

#include <memory>
#include <string>

namespace game {

class IEntity;
class IInventoryStack;

/// One slot of an inventory, holding at most one stack. The design data defines what it accepts. Owned by its
/// inventory.
class IInventoryCell : public Tracked, public IIdentified, public ITyped, public ILiveModel {
 public:
    /// `character`: the owner; null for chests and other containers.
    using Creation = std::unique_ptr<IInventoryCell>(IEntity* character, const std::string& id,
                                                     int inventoryIndex, const NodePtr& design,
                                                     const NodePtr& save);

    /// The index that its inventory was built with.
    virtual int InventoryIndex() const = 0;
    /// Null when empty.
    virtual IInventoryStack* Stack() const = 0;
    virtual bool IsEmpty() const = 0;

    // What the player may do by hand: take out, put in. Game logic may always do both.
    virtual bool IsReadable() const = 0;
    virtual bool IsWritable() const = 0;

    /// Accepts this kind of item, whether it is empty or not.
    virtual bool Check(const IInventoryStack& stack) const = 0;
    /// Stores a copy of the stack. For empty cells only.
    virtual void Add(const IInventoryStack& stack) = 0;
    /// Whether its stack may move to the other cell, which may be null. For full cells only.
    virtual bool CheckRemove(const IInventoryCell* other) const = 0;
    virtual void Remove() = 0;

    /// Raised after the next two and after every change of the stack.
    Event<IInventoryCell&> Changed;
    /// With the stored copy.
    Event<IInventoryCell&, IInventoryStack&> StackAdded;
    Event<IInventoryCell&, IInventoryStack&> StackRemoved;
};

}  // namespace game
