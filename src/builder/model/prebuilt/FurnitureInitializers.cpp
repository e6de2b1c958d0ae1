/*
 * Puts the starting content into prebuilt chests, workbenches and collections. Stacks go through
 * AddStack(), which draws their values for the location; collections take fixed counts.
 */
#include "builder/model/prebuilt/FurnitureInitializers.h"

#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/base/random/Random.h"

namespace game {
namespace {

/// What does not fit is dropped.
void AddStack(Inventories& inventories, const PrebuiltStack& entry, const IEntity* location) {
    // The drawn values are written into a node shaped like a stack's save, so the stack is built
    // the same way as a loaded one.
    const NodePtr save = JsonNode::Make();
    for (const auto& [key, amount] : entry.values) save->Set(key, amount->Generate(location));
    inventories.Add(*InventoryStack::Build(entry.id, save));
}

}  // namespace

void ContainerFurnitureInitializer::Init() {
    for (const PrebuiltStack& entry : _furnitureLocationDescription->Stacks()) {
        // Each entry gets its own draw: with a probability of 0.25, a draw of 0.2 adds the stack
        // and 0.6 skips it.
        if (Random::Shared().Float(0, 1) > entry.probability) continue;
        AddStack(_furnitureModel->Inventories(), entry, _location);
    }
}

void WorkbenchFurnitureInitializer::Init() {
    // An absent entry leaves its inventories untouched, and the probability is not consulted here.
    const auto fill = [&](Inventories& inventories, const std::optional<PrebuiltStack>& entry) {
        if (entry) AddStack(inventories, *entry, _location);
    };
    IWorkbench& workbench = _furnitureModel->Workbench();
    fill(workbench.InputInventories(), _furnitureLocationDescription->InputStack());
    fill(workbench.OutputInventories(), _furnitureLocationDescription->OutputStack());
    // Only a FuelWorkbench has fuel inventories, so the fuel entry matters for that kind alone.
    if (auto* fuelWorkbench = dynamic_cast<FuelWorkbench*>(&workbench)) {
        fill(fuelWorkbench->FuelInventories(), _furnitureLocationDescription->FuelStack());
    }
}

void CollectionFurnitureInitializer::Init() {
    for (const auto& [id, amount] : _furnitureLocationDescription->Collection()) {
        _furnitureModel->Collection().Set(id, amount);
    }
}

}  // namespace game
