#include "inventory/tools/Tool.h"

#include "inventory/IInventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "rules/Rule.h"

namespace game {

TagTool::TagTool(const ToolDescription& description, DurabilityInventoryStack& stack)
    : _description(description), _stack(&stack) {}

bool TagTool::IsBroken() const { return !_stack || _stack->Durability() == 0; }

void TagTool::Use(IEntity& entity, int modifier) {
    if (!_stack) return;
    _stack->ChangeDurability(-(_description.DurabilityPrice() * modifier));
    if (!_stack || _stack->Durability() > 0 || !_stack->Brokeable()) return;
    for (const char* place : {"inventories", "equip"})
        PartOf<IInventories>(&entity, place).RemoveStack(*_stack);
}

}  // namespace game
