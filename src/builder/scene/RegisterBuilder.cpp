#include "builder/scene/RegisterBuilder.h"

#include "builder/scene/BuilderController.h"
#include "builder/scene/BuilderRoof.h"
#include "builder/scene/structures/BuilderHatchController.h"
#include "builder/scene/structures/BuilderStructureContainer.h"
#include "builder/scene/structures/BuildingStructureControllers.h"
#include "builder/scene/structures/CollectionStructureControllers.h"
#include "builder/scene/structures/FurnitureStructureControllers.h"
#include "builder/scene/structures/StructureMotion.h"
#include "builder/scene/structures/WorkbenchProductionController.h"
#include "builder/ui/BuildButtons.h"
#include "builder/ui/BuilderPanels.h"
#include "builder/ui/BuilderUiController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBuilder(ComponentTypes& types) {
    types.Add<BuilderController>("BuilderController");
    types.Add<BuilderRoof>("BuilderRoof");
    types.Add<BuilderStructureContainer>("BuilderStructureContainer");
    types.Add<BuilderCollider>("BuilderCollider");
    types.Add<BuilderRotationController>("BuilderRotationController");
    types.Add<BuilderSelectorController>("BuilderSelectorController");
    types.Add<BuilderHatchController>("BuilderHatchController");

    types.Add<BuildingStructureController>("BuildingStructureController");
    types.Add<WallStructureController>("WallStructureController");
    types.Add<FurnitureStructureController>("FurnitureStructureController");
    types.Add<BuilderChestController>("BuilderChestController");
    types.Add<CleanlinessStructureController>("CleanlinessStructureController");
    types.Add<DecorationStructureController>("DecorationStructureController");
    types.Add<SpawnPointStructureController>("SpawnPointStructureController");
    types.Add<TrapStructureController>("TrapStructureController");
    types.Add<TrapDamageController>("TrapDamageController");
    types.Add<CollectionStructureController>("CollectionStructureController");
    types.Add<DinoIncubatorCollectionStructureController>("DinoIncubatorCollectionStructureController");
    types.Add<RadioStructureController>("RadioStructureController");
    types.Add<ReplaceCollectionStructureController>("ReplaceCollectionStructureController");
    types.Add<TransportCollectionStructureController>("TransportCollectionStructureController");
    types.Add<WorkbenchStructureController>("WorkbenchStructureController");
    types.Add<FuelWorkbenchStructureController>("FuelWorkbenchStructureController");
    types.Add<WorkbenchProductionController>("WorkbenchProductionController");

    types.Add<BuildButtonsController>("BuildButtonsController");
    types.Add<BuilderTooltipController>("BuilderTooltipController");
    types.Add<OkBuildButton>("OkBuildButton");
    types.Add<CancelBuildButton>("CancelBuildButton");
    types.Add<RotateBuildButton>("RotateBuildButton");
    types.Add<ReplaceBuildButton>("ReplaceBuildButton");
    types.Add<PickUpBuildButton>("PickUpBuildButton");
    types.Add<DestroyBuildButton>("DestroyBuildButton");
    types.Add<UpgradeBuildButton>("UpgradeBuildButton");
    types.Add<FixBuildButton>("FixBuildButton");
    types.Add<PriceItem>("PriceItem");
    types.Add<BuildPanelController>("BuildPanelController");
    types.Add<InventoryPanelController>("InventoryPanelController");
    types.Add<BuildPanelItemController>("BuildPanelItemController");
    types.Add<InventoryPanelItemController>("InventoryPanelItemController");
    types.Add<BuilderUiController>("BuilderUiController");
    types.Add<BuildTabController>("BuildTabController");
    types.Add<InventoryTabController>("InventoryTabController");
    types.Add<RoofButtonController>("RoofButtonController");
}

}  // namespace game
