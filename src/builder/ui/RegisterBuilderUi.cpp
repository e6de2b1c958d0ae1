/*
 * Adds the component classes of the builder's UI to the given registry in one variadic call; it
 * keeps no state of its own, and a new component of this UI needs its place in the list.
 */
#include "builder/ui/RegisterBuilderUi.h"

#include "builder/ui/BuildButtons.h"
#include "builder/ui/BuilderPanels.h"
#include "builder/ui/BuilderUiController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBuilderUi(ComponentTypes& types) {
    types.Add<BuildButtonsController, BuilderTooltipController, OkBuildButton, CancelBuildButton,
              RotateBuildButton, ReplaceBuildButton, PickUpBuildButton, DestroyBuildButton,
              UpgradeBuildButton, FixBuildButton, PriceItem, BuildPanelController, InventoryPanelController,
              BuildPanelItemController, InventoryPanelItemController, BuilderUiController, BuildTabController,
              InventoryTabController, RoofButtonController>();
}

}  // namespace game
