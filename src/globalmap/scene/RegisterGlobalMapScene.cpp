/*
 * Adds the component classes of the global map scene to the registry it is given, in three groups.
 * Each class is named as a template argument, so a new component has to be added to one of these
 * lists, with its header included above.
 */
#include "globalmap/scene/RegisterGlobalMapScene.h"

#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/GlobalMapController.h"
#include "globalmap/scene/GlobalMapHuntingBehaviour.h"
#include "globalmap/scene/markers/GlobalMapPlayerController.h"
#include "globalmap/scene/markers/HomeAssaultPointController.h"
#include "globalmap/scene/points/ColliderButton.h"
#include "globalmap/scene/roads/RoadController.h"
#include "globalmap/scene/terrain/MapTerrain.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/GoToDialog.h"
#include "globalmap/scene/ui/MapBars.h"
#include "globalmap/scene/ui/MapLabels.h"
#include "globalmap/scene/ui/MapPointers.h"
#include "globalmap/scene/ui/TravelButtons.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterGlobalMapScene(ComponentTypes& types) {
    // The player and home assault markers appear only through their containers. Their controllers
    // are plain classes constructed with references, not components.
    types.Add<CameraDrag, GlobalMapController, GlobalMapHuntingBehaviour, GlobalMapPlayerContainer,
              HomeAssaultPointContainer, MapTerrain, RoadController>();

    types
        .Add<ColliderButton, EventPoint3dController, GlobalMapEnemyPointContainer,
             GlobalMapEnemyPointsContainer, GlobalMapEventPointContainer, GlobalMapEventPoints,
             GlobalMapEventPointsContainer, GlobalMapLocationPointContainer, GlobalMapLocationPointsContainer,
             GlobalMapMockPointContainer, GlobalMapPointContainer, GlobalMapPointsContainer>();

    // GoInButtonController is a component despite its suffix: the player's marker reads a handle
    // to it from its fields.
    types.Add<CachedPointerController, DestinationInfoController, EnergyController, FuelBarController,
              GlobalMainUiController, GlobalMapUiController, GoInButtonController, GoToDialog,
              LocationStatsController, MapFollowPointer, MapFollowUiPointer, MapLabel, MapLabelsController,
              MapPointersController, SpeedUpButtonController>();
}

}  // namespace game
