/*
 * Registers an amount that adds up the contents of an entity's "inventories", each unit counted
 * with a weight from the design data.
 */
#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"
#include "rules/amounts/Amount.h"

namespace game {
namespace {

/// The weighted item count of a container: its value to a raid.
class BuilderContainerWeightAmount : public Amount {
 public:
    explicit BuilderContainerWeightAmount(const NodePtr& node)
        : Amount(node),
          _defaultLootWeight(Raw::GetInt(node, "default_loot_weight", 0)),
          _lootWeight(Raw::TryGetNodeById(node, "loot_weight", "inventory_stacks")) {}
    double Generate(const IEntity* entity, const IArguments*) const override {
        double weight = 0;
        for (const auto& part : PartOf<Inventories>(entity, "inventories").InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                // An empty cell is skipped before its stack is dereferenced below.
                if (cell->IsEmpty()) continue;
                const IInventoryStack& stack = *cell->Stack();
                // Items without a weight of their own use the default. With a weight of 3 for one
                // item and a default of 1, 5 units of it and 10 of an unlisted item give 15 + 10 =
                // 25. The cast makes the product a double, so large amounts don't overflow an int.
                weight += static_cast<double>(stack.GetAmount()) *
                          Raw::GetInt(_lootWeight, stack.Id(), _defaultLootWeight);
            }
        }
        return weight;
    }

 private:
    int _defaultLootWeight;
    NodePtr _lootWeight;
};

}  // namespace

void RegisterInventoryAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, BuilderContainerWeightAmount>("builder_container_weight");
}

}  // namespace game
