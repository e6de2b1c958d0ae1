#pragma once

#include "ui/ControllerBase.h"

namespace game {

class GameManager;
class Inventories;
class Inventory;
class InventoryCellController;
class InventoryViewModel;

struct InventorySlotsContainer {
    Handle<SceneObject> Root;
    /// The cell views below the controller's object, in hierarchy order.
    std::vector<Handle<InventoryCellController>> Cells;
};

/// A panel of cell views, bound to all cells of a container: the bag, the equipment, a chest. It follows
/// inventories that are added and removed, such as a backpack's. Spare views look blocked.
class InventorySlotsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, Inventories& inventories, InventoryViewModel& viewModel);
    void Dispose() override;

    /// Clears the highlight of every cell.
    void ResetHithligth();

    InventorySlotsContainer Container;

 private:
    void BindPart(int index);
    void OnInventoryAdded();
    void OnInventoryRemoved(Inventories&, Inventory& part);

    GameManager* _manager = nullptr;
    Inventories* _inventories = nullptr;
    InventoryViewModel* _viewModel = nullptr;
};

}  // namespace game
