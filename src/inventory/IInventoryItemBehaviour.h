#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <memory>

namespace game {

class IEntity;
class IInventoryStack;
class Inventories;

/// The state of a dry run of an item's use, passed from one behaviour of a composite to the next.
struct UseCheck {
    const IEntity& player;
    const IEntity& character;
    const Inventories& inventories;
    int consumed = 0;  ///< units of the stack that the behaviours so far would take
};

/// What happens when an item is used: eaten, drunk, opened. Owned by its stack.
class IInventoryItemBehaviour {
 public:
    using Creation = std::unique_ptr<IInventoryItemBehaviour>(const NodePtr& node, IInventoryStack& stack);
    virtual ~IInventoryItemBehaviour() = default;

    /// Whether the item that `Use` would give fits. Changes nothing.
    bool CheckUse(const IEntity& player, const IEntity& character, const Inventories& inventories) const {
        UseCheck check{player, character, inventories};
        return CheckRoom(check);
    }
    /// Whether it would be used up for nothing: it only heals, and the character is in full health. Food that
    /// also stills a need is never wasted.
    virtual bool IsWasted(const IEntity&) const { return false; }
    /// `inventories` holds the stack. What the item gives goes there first, then into the character's bag;
    /// what fits neither is lost, so call `CheckUse` first.
    virtual void Use(IEntity& player, IEntity& character, Inventories& inventories) const = 0;

    /// This behaviour's step of `CheckUse`.
    virtual bool CheckRoom(UseCheck&) const { return true; }
};

}  // namespace game
