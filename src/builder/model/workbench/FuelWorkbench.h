#pragma once

#include "builder/model/workbench/Workbench.h"

namespace game {

/// Produces only while it burns fuel, and takes one fuel item at a time when production needs it. A lit fire
/// burns down even when nothing is produced. Its fuel inventories are its property "fuel_inventories".
class FuelWorkbench : public Workbench {
 public:
    FuelWorkbench(const std::string& id, const IWorkbenchDescription& description, const ITsNow& tsNow,
                  const NodePtr& save);

    const FuelWorkbenchDescription& Description() const override { return _fuelDescription; }
    Inventories& FuelInventories() const { return *_fuelInventories; }
    /// Seconds left to burn.
    double Fuel() const { return _fuel; }
    /// Seconds right after the last refuel: the full mark of the fuel bar.
    double FuelMax() const { return _fuelMax; }

    void Init() override;

 private:
    void InnerUpdate(double elapsed) override;
    bool CheckStartWork() const override;
    /// The first stack that burns; null when there is none.
    IInventoryStack* FindFuelStack() const;
    bool CheckRefuel() const { return FindFuelStack() != nullptr; }
    void Refuel();

    const FuelWorkbenchDescription& _fuelDescription;
    Saved<double> _fuel;
    Saved<double> _fuelMax;
    Owned<Inventories> _fuelInventories;
};

}  // namespace game
