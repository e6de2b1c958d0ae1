/*
 * Gives chests, workbenches and collection pieces their content. Each constructor builds the
 * content from its own key of the save node, then embeds it, which writes it back under that key
 * and turns its event into the piece's Changed. Init() runs only for a newly placed piece, so
 * anything it creates must come back through the constructor on later loads.
 */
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
      _inventories(LoadInventories(save)),
      _colorId(_rawData, "color_id", Raw::GetString(save, "color_id", Description().DefaultColorId())) {}
// Defaulted here because the header only forward-declares Inventories.
ContainerFurnitureBuilding::~ContainerFurnitureBuilding() = default;

// Runs inside the member initializer list, before _colorId exists, so it may use only the base
// class part of the piece and its own local variable.
Owned<game::Inventories> ContainerFurnitureBuilding::LoadInventories(const NodePtr& save) {
    Owned<game::Inventories> inventories =
        MakeOwned<game::Inventories>(nullptr, Raw::TryGetNode(save, "inventories"));
    AddProperty("inventories", inventories.get());
    Embed("inventories", *inventories, inventories->InventoryChanged);
    return inventories;
}

// The colour changes only after the price has been checked and paid, and Changed is raised last so
// that listeners read the new colour.
void ContainerFurnitureBuilding::BuyColor(IEntity* entity, const std::string& colorId) {
    const IPrice& price = Description().PaintPrices()[colorId];
    if (!price.Check(entity)) return;
    price.Pay(entity);
    _colorId = colorId;
    Changed.Raise(*this);
}

bool ContainerFurnitureBuilding::CheckRemove() const { return _inventories->IsEmpty(); }

// Adds the one inventory that the description names. Running it on a loaded chest would add
// another beside the saved ones.
void ContainerFurnitureBuilding::Init() {
    _inventories->AddInventory(Inventory::Build(nullptr, Description().Inventory(), 0));
}

WorkbenchFurnitureBuilding::WorkbenchFurnitureBuilding(const std::string& id,
                                                       const IFurnitureBuildingDescription& description,
                                                       const ITsNow& tsNow, const NodePtr& save)
    : FurnitureBuilding(id, description, tsNow, save) {
    // The furniture description holds just an id; the workbench design found by it supplies the
    // type by which the factory picks the concrete class.
    const IWorkbenchDescription& design = References::Instance().Workbenches()[Description().Workbench()];
    _workbench = FactoryManager::Factory().Build<IWorkbench>(design.Type(), design.Id(), design, tsNow,
                                                             Raw::TryGetNode(save, "workbench"));
    _workbench->Attach();
    Embed("workbench", *_workbench, _workbench->Changed);
}
WorkbenchFurnitureBuilding::~WorkbenchFurnitureBuilding() = default;

// The piece itself holds nothing, so the workbench decides whether it can be removed.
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
