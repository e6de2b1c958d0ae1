/*
 * Implements the reward by which a raid empties a container, and registers it for use in design
 * data. Award() reads the budget from the arguments, has FindLoot() list the container's stacks by
 * priority, and removes them in that order until the budget is spent. The stolen items are not
 * handed to anyone: the result is Nothing().
 */
#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/rewards/Reward.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// A raid robs a container: it takes the items of highest priority until their weight has used up its budget,
/// which an argument carries. The last item may overdraw the budget.
class BuilderContainerRaidTargetReward : public Reward {
 public:
    explicit BuilderContainerRaidTargetReward(const NodePtr& node)
        : Reward(node),
          _weightPowerArgument(Raw::GetString(node, "weight_power_argument", "")),
          _defaultLootPriority(Raw::GetInt(node, "default_loot_priority", 0)),
          _lootPriority(ReadRequiredStackCounts(node, "loot_priority")),
          _defaultLootWeight(Raw::GetInt(node, "default_loot_weight", 0)),
          _lootWeight(ReadRequiredStackCounts(node, "loot_weight")),
          _notNeededLoot(Raw::GetIdList(node, "not_needed_loot", "inventory_stacks")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        // This is the property name under which ContainerFurnitureBuilding publishes its
        // inventories.
        Inventories& inventories = PartOf<Inventories>(entity, "inventories");
        double budget = std::max(0.0, Given(arguments, _weightPowerArgument).GetDouble(_weightPowerArgument));
        // The list holds copies of ids and amounts, so removing stacks inside the loop does not
        // disturb it.
        for (const auto& [id, amount] : FindLoot(inventories)) {
            const int weight = CountOf(_lootWeight, id, _defaultLootWeight);
            // Weight 0 is handled apart to avoid dividing by zero: such a stack goes whole and
            // costs nothing. Otherwise the count is rounded up: a budget of 10 and a weight of 4
            // give 3 items, and the budget ends at -2. With only 2 items there, 2 remains for the
            // next entry.
            const int taken =
                weight == 0 ? amount : std::min(amount, TruncateToInt(std::ceil(budget / weight)));
            inventories.RemoveStackAmount(id, taken);
            budget -= static_cast<double>(weight) * taken;
            if (budget <= 0) break;
        }
        return Nothing();
    }

 private:
    /// One entry per cell, highest priority first, equals in cell order.
    StackCounts FindLoot(const Inventories& inventories) const {
        StackCounts loot;
        for (const auto& part : inventories.InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                // The emptiness test must come first, since the rest reads the cell's stack.
                if (cell->IsEmpty() || std::ranges::count(_notNeededLoot, cell->Stack()->Id()) > 0) continue;
                loot.emplace_back(cell->Stack()->Id(), cell->Stack()->GetAmount());
            }
        }
        // Sorting on the priority with std::greater puts high values first, and the stable sort
        // keeps cell order among equals. Ids without a listed priority use the default.
        std::ranges::stable_sort(loot, std::greater(), [&](const auto& entry) {
            return CountOf(_lootPriority, entry.first, _defaultLootPriority);
        });
        return loot;
    }

    // The name of the argument that carries the budget, not the budget itself.
    std::string _weightPowerArgument;
    int _defaultLootPriority;
    StackCounts _lootPriority;
    // Applies to ids missing from _lootWeight; left at 0, it makes them free to take.
    int _defaultLootWeight;
    StackCounts _lootWeight;
    std::vector<std::string> _notNeededLoot;
};

}  // namespace

void RegisterBuilderRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, BuilderContainerRaidTargetReward>("builder_container_raid_target");
}

}  // namespace game
