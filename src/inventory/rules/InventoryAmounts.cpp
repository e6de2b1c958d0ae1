#include "inventory/rules/InventoryAmounts.h"

#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"

namespace game {

BuilderContainerWeightAmount::BuilderContainerWeightAmount(const NodePtr& node)
    : Amount(node),
      _defaultLootWeight(Raw::GetInt(node, "default_loot_weight", 0)),
      _lootWeight(Raw::TryGetNodeById(node, "loot_weight", "inventory_stacks")) {}

double BuilderContainerWeightAmount::Generate(const IEntity* entity, const IArguments*) const {
    double weight = 0;
    for (const auto& part : PartOf<IInventories>(entity, "inventories").InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (cell->IsEmpty()) continue;
            const IInventoryStack& stack = *cell->Stack();
            weight += static_cast<double>(stack.GetAmount()) *
                      Raw::GetInt(_lootWeight, stack.Id(), _defaultLootWeight);
        }
    }
    return weight;
}

void RegisterInventoryAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, BuilderContainerWeightAmount>("builder_container_weight");
}

}  // namespace game
