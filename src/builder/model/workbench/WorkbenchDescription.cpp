/*
 * Reads recipes and workbenches from their design nodes and rejects, while loading, the zero price
 * amounts and periods that production would later divide by. Inventories and recipes are kept as
 * ids, but the skip timer is looked up at once, so the timers must be available before a recipe is
 * built.
 */
#include "builder/model/workbench/WorkbenchDescription.h"

#include "builder/model/workbench/WorkbenchSkipTimerDescription.h"
#include "design/References.h"
#include "inventory/rules/InventoryRules.h"

namespace game {
namespace {

/// [item id, amount]
std::pair<std::string, int> ReadStack(const NodePtr& node, std::string_view key) {
    const ListPtr list = Raw::GetObjectList(node, key);
    return AtPlace(key, [&] { return std::pair(Raw::GetString(list, 0, ""), Raw::GetInt(list, 1, 0)); });
}

}  // namespace

WorkbenchRecipeDescription::WorkbenchRecipeDescription(const std::string& id, const NodePtr& node)
    : IWorkbenchRecipeDescription(id, node),
      _price(ReadStack(node, "price")),
      _rewardStack(ReadStack(node, "reward_stack")),
      _reward(BuildRuleOr<IReward>(node, "reward", "empty")),
      _skipTimer(References::Instance()
                     .WorkbenchSkipTimers()[Raw::GetId(node, "skip_timer", "workbench_skip_timers")]) {
    // Workbench::PayablePeriods divides by this amount. The amount of the reward stack may be zero
    // and is handled where skips are counted.
    AboveZero("price", _price.second);
}

WorkbenchDescription::WorkbenchDescription(const std::string& id, const NodePtr& node)
    : IWorkbenchDescription(id, node),
      _inputInventory(Raw::GetId(node, "input_inventory", "inventories")),
      _outputInventory(Raw::GetId(node, "output_inventory", "inventories")) {
    const NodePtr recipes = Raw::GetNode(node, "recipes");
    for (const JsonEntry& entry : Raw::TryGetNodeById(node, "recipes", "workbench_recipes")) {
        // Entry order is kept, since UpdateRecipe takes the first recipe that can be paid.
        _recipes.emplace_back(entry.Key(), AboveZero(entry.Key(), Raw::GetInt(recipes, entry.Key(), 0)));
    }
}

FuelWorkbenchDescription::FuelWorkbenchDescription(const std::string& id, const NodePtr& node)
    : WorkbenchDescription(id, node),
      _fuelInventory(Raw::GetId(node, "fuel_inventory", "inventories")),
      _fuel(ReadRequiredStackCounts(node, "fuel")) {}

}  // namespace game
