#include "builder/model/furniture/FurnitureBuilding.h"

#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/workbench/IWorkbench.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/References.h"
#include "inventory/Inventories.h"

namespace game {

ContainerFurnitureBuilding::ContainerFurnitureBuilding(const std::string& id,
                                                       const IFurnitureBuildingDescription& description,
                                                       const ITsNow& tsNow, const NodePtr& save)
    : FurnitureBuilding(id, description, tsNow, save),
      _inventories(MakeOwned<game::Inventories>(nullptr, Raw::TryGetNode(save, "inventories"))),
      _colorId(Raw::GetString(save, "color_id", Description().DefaultColorId())) {
    AddProperty("inventories", _inventories.get());
    Embed("inventories", *_inventories, _inventories->InventoryChanged);
    _rawData->Set("color_id", _colorId);
}
ContainerFurnitureBuilding::~ContainerFurnitureBuilding() = default;

void ContainerFurnitureBuilding::BuyColor(IEntity* entity, const std::string& colorId) {
    const IPrice& price = Description().PaintPrices()[colorId];
    if (!price.Check(entity)) return;
    price.Pay(entity);
    _colorId = colorId;
    _rawData->Set("color_id", _colorId);
    Changed.Raise(*this);
}

bool ContainerFurnitureBuilding::CheckRemove() const { return _inventories->IsEmpty(); }

void ContainerFurnitureBuilding::Init() {
    _inventories->AddInventory(Inventory::Build(nullptr, Description().Inventory(), 0));
}

WorkbenchFurnitureBuilding::WorkbenchFurnitureBuilding(const std::string& id,
                                                       const IFurnitureBuildingDescription& description,
                                                       const ITsNow& tsNow, const NodePtr& save)
    : FurnitureBuilding(id, description, tsNow, save) {
    const IWorkbenchDescription& design = References::Instance().Workbenches()[Description().Workbench()];
    _workbench = FactoryManager::Factory().Build<IWorkbench>(design.Type(), design.Id(), design, tsNow,
                                                             Raw::TryGetNode(save, "workbench"));
    _workbench->Attach();
    Embed("workbench", *_workbench, _workbench->Changed);
}
WorkbenchFurnitureBuilding::~WorkbenchFurnitureBuilding() = default;

bool WorkbenchFurnitureBuilding::CheckRemove() const { return _workbench->IsEmpty(); }

void WorkbenchFurnitureBuilding::Init() { _workbench->Init(); }

CollectionFurnitureBuilding::CollectionFurnitureBuilding(const std::string& id,
                                                         const IFurnitureBuildingDescription& description,
                                                         const ITsNow& tsNow, const NodePtr& save)
    : FurnitureBuilding(id, description, tsNow, save),
      _collection(MakeOwned<BuildingCollection>(
          References::Instance().BuilderCollections()[Description().CollectionId()],
          Raw::TryGetNode(save, "collection"))) {
    Embed("collection", *_collection, _collection->Changed);
}
CollectionFurnitureBuilding::~CollectionFurnitureBuilding() = default;

}  // namespace game
