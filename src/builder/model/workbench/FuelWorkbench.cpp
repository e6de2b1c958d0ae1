/*
 * Turns elapsed time into production only as far as the fuel lasts. InnerUpdate cuts the time into
 * slices that end when the current fuel item is burnt, refuels between them and hands each slice
 * to MoveProgress of the base class. The fuel inventories are loaded through the base, so a change
 * in them also triggers an update and may start work.
 */
#include "builder/model/workbench/FuelWorkbench.h"

#include "inventory/rules/InventoryRules.h"

#include <algorithm>

namespace game {

FuelWorkbench::FuelWorkbench(const std::string& id, const IWorkbenchDescription& description,
                             const ITsNow& tsNow, const NodePtr& save)
    : Workbench(id, description, tsNow, save),
      _fuelDescription(dynamic_cast<const FuelWorkbenchDescription&>(description)),
      _fuel(_rawData, "fuel", Raw::GetDouble(save, "fuel", 0)),
      _fuelMax(_rawData, "fuel_max", Raw::GetDouble(save, "fuel_max", _fuel)),
      _fuelInventories(LoadInventories(save, "fuel_inventories")) {
    AddProperty("fuel_inventories", _fuelInventories.get());
}

void FuelWorkbench::Init() {
    Workbench::Init();
    _fuelInventories->AddInventory(Inventory::Build(nullptr, _fuelDescription.FuelInventory(), 0));
}

void FuelWorkbench::InnerUpdate(double elapsed) {
    if (!CheckRecipe()) {
        // A clock that was set back must not add fuel.
        _fuel = std::max(0.0, _fuel - std::max(0.0, elapsed));
        Clear();
        return;
    }
    // One slice per fuel item. Time left when the input, the room or the fuel runs out is dropped.
    while (elapsed > 0 && CheckRecipe()) {
        if (_fuel == 0) {
            if (!CheckRefuel()) {
                // StopWork keeps the recipe and its progress, so a period cut short at 20 seconds
                // goes on from there after refuelling.
                StopWork();
                return;
            }
            Refuel();
            CallInventoriesChanged();
        }
        // With 30 seconds of fuel left, 100 per item and 150 elapsed, the slices are 30, 100 and
        // 20, leaving 80 seconds of fuel.
        const double step = std::min<double>(elapsed, _fuel);
        _fuel = _fuel - step;
        MoveProgress(step);
        elapsed -= step;
    }
}

bool FuelWorkbench::CheckStartWork() const {
    return Workbench::CheckStartWork() && (_fuel > 0 || CheckRefuel());
}

IInventoryStack* FuelWorkbench::FindFuelStack() const {
    for (const auto& part : _fuelInventories->InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (cell->IsEmpty()) continue;
            // The default -1 marks an item that is not listed as fuel.
            if (CountOf(_fuelDescription.Fuel(), cell->Stack()->Id(), -1) >= 0) return cell->Stack();
        }
    }
    return nullptr;
}

void FuelWorkbench::Refuel() {
    IInventoryStack& stack = *FindFuelStack();
    const bool isUncountable = stack.ChangeAmount(-1) != 0;
    if (isUncountable || stack.GetAmount() == 0) _fuelInventories->RemoveStack(stack);
    _fuel = _fuel + CountOf(_fuelDescription.Fuel(), stack.Id(), 0);
    _fuelMax = Fuel();
}

}  // namespace game
