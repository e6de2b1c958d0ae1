/*
 * Wears down the item behind a tool with each use, and takes a worn-out item that is brokeable
 * from its owner's inventories.
 */
#include "inventory/tools/Tool.h"

#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "platform/base/Math.h"
#include "rules/Rule.h"

namespace game {

TagTool::TagTool(const ToolDescription& description, DurabilityInventoryStack& stack)
    : _description(description), _stack(&stack) {}

bool TagTool::IsBroken() const { return _stack ? _stack->Durability() == 0 : _wornOut; }

void TagTool::Use(IEntity& entity, int modifier) {
    if (!_stack) return;
    _stack->ChangeDurability(TruncateToInt(-1.0 * _description.DurabilityPrice() * modifier));
    // Kept as a flag because the handle is empty once the item has left its cell, and IsBroken
    // answers from this then.
    _wornOut = _stack->Durability() == 0;
    if (!_stack || !_wornOut || !_stack->Brokeable()) return;
    for (const char* key : {"inventories", "equip"}) PartOf<Inventories>(&entity, key).RemoveStack(*_stack);
}

}  // namespace game
