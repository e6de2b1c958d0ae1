/*
 * Wears down the items in equipment cells with a listed tag and removes those that are used up.
 */
#include "world/systems/UseDurabilitySystem.h"

#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"

namespace game {

void UseDurabilitySystem::UpdateItem(IEntity& character, double) {
    Inventories& equip = *character.Get<Inventories>("equip");
    for (size_t part = 0; part < equip.InventoryParts().size(); ++part) {
        for (const auto& cell : equip.InventoryParts()[part]->Cells()) {
            const auto* tagCell = dynamic_cast<const TagInventoryCell*>(cell.get());
            if (!tagCell || std::ranges::count(_tags, tagCell->Tag()) == 0) continue;
            // The cast also gives null for a null stack, so empty cells are skipped along with
            // other kinds of item.
            auto* stack = dynamic_cast<UseDurabilityInventoryStack*>(cell->Stack());
            if (!stack) continue;
            stack->ChangeDurability(-stack->Dot());
            // With 5 durability and a dot of 3, the second pass reaches -1 and removes the stack,
            // which must not be used afterwards.
            if (stack->Durability() < 1) equip.RemoveStack(*stack);
        }
    }
}

}  // namespace game
