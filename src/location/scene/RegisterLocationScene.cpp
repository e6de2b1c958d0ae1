/*
 * Passes the component classes of the location scene to `types` as the template arguments of a
 * single `Add` call. The function keeps no state, and the order of the names follows the alphabet.
 * A class added to the list needs its header among the includes above.
 */
#include "location/scene/RegisterLocationScene.h"

#include "location/scene/LocationController.h"
#include "location/scene/MiniMapRenderer.h"
#include "location/scene/MinimapIconController.h"
#include "location/scene/generation/GeneratePoints.h"
#include "location/scene/objects/LocationBushController.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationDecorController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "location/scene/objects/LootChestProgressBarController.h"
#include "location/scene/objects/SceneryScatter.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterLocationScene(ComponentTypes& types) {
    types.Add<GeneratePoints, LocationBushController, LocationChestController, LocationController,
              LocationDecorController, LocationResourceController, LootChestProgressBarController,
              MiniMapRenderer, MinimapIconController, SceneryScatter>();
}

}  // namespace game
