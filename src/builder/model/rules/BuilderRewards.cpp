#include "builder/model/rules/BuilderRewards.h"

#include "design/Factory.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"

#include <algorithm>
#include <cmath>

namespace game {

BuilderContainerRaidTargetReward::BuilderContainerRaidTargetReward(const NodePtr& node)
    : Reward(node),
      _weightPowerArgument(Raw::GetString(node, "weight_power_argument", "")),
      _defaultLootPriority(Raw::GetInt(node, "default_loot_priority", 0)),
      _lootPriority(ReadRequiredStackCounts(node, "loot_priority")),
      _defaultLootWeight(Raw::GetInt(node, "default_loot_weight", 0)),
      _lootWeight(ReadRequiredStackCounts(node, "loot_weight")),
      _notNeededLoot(Raw::GetIdList(node, "not_needed_loot", "inventory_stacks")) {}

std::unique_ptr<IRewardResult> BuilderContainerRaidTargetReward::Award(IEntity* entity,
                                                                       const IArguments* arguments) const {
    IInventories& inventories = PartOf<IInventories>(entity, "inventories");
    double budget = std::max(0.0, Given(arguments, _weightPowerArgument).GetDouble(_weightPowerArgument));
    for (const auto& [id, amount] : FindLoot(inventories)) {
        const int weight = CountOf(_lootWeight, id, _defaultLootWeight);
        const int taken = weight == 0 ? amount : std::min(amount, TruncateToInt(std::ceil(budget / weight)));
        inventories.RemoveStackAmount(id, taken);
        budget -= static_cast<double>(weight) * taken;
        if (budget <= 0) break;
    }
    return Nothing();
}

StackCounts BuilderContainerRaidTargetReward::FindLoot(const IInventories& inventories) const {
    StackCounts loot;
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (cell->IsEmpty() || std::ranges::count(_notNeededLoot, cell->Stack()->Id()) > 0) continue;
            loot.emplace_back(cell->Stack()->Id(), cell->Stack()->GetAmount());
        }
    }
    std::ranges::stable_sort(loot, std::greater(), [&](const auto& entry) {
        return CountOf(_lootPriority, entry.first, _defaultLootPriority);
    });
    return loot;
}

void RegisterBuilderRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, BuilderContainerRaidTargetReward>("builder_container_raid_target");
}

}  // namespace game
