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
    types.Add<CameraDrag>("CameraDrag");
    types.Add<GlobalMapController>("GlobalMapController");
    types.Add<GlobalMapHuntingBehaviour>("GlobalMapHuntingBehaviour");
    types.Add<GlobalMapPlayerContainer>("GlobalMapPlayerContainer");
    types.Add<HomeAssaultPointContainer>("HomeAssaultPointContainer");
    types.Add<MapTerrain>("MapTerrain");
    types.Add<RoadController>("RoadController");

    types.Add<ColliderButton>("ColliderButton");
    types.Add<EventPoint3dController>("EventPoint3dController");
    types.Add<GlobalMapEnemyPointContainer>("GlobalMapEnemyPointContainer");
    types.Add<GlobalMapEnemyPointsContainer>("GlobalMapEnemyPointsContainer");
    types.Add<GlobalMapEventPointContainer>("GlobalMapEventPointContainer");
    types.Add<GlobalMapEventPoints>("GlobalMapEventPoints");
    types.Add<GlobalMapEventPointsContainer>("GlobalMapEventPointsContainer");
    types.Add<GlobalMapLocationPointContainer>("GlobalMapLocationPointContainer");
    types.Add<GlobalMapLocationPointsContainer>("GlobalMapLocationPointsContainer");
    types.Add<GlobalMapMockPointContainer>("GlobalMapMockPointContainer");
    types.Add<GlobalMapPointContainer>("GlobalMapPointContainer");
    types.Add<GlobalMapPointsContainer>("GlobalMapPointsContainer");

    types.Add<CachedPointerController>("CachedPointerController");
    types.Add<DestinationInfoController>("DestinationInfoController");
    types.Add<EnergyController>("EnergyController");
    types.Add<FuelBarController>("FuelBarController");
    types.Add<GlobalMainUiController>("GlobalMainUiController");
    types.Add<GlobalMapUiController>("GlobalMapUiController");
    types.Add<GoInButtonController>("GoInButtonController");
    types.Add<GoToDialog>("GoToDialog");
    types.Add<LocationStatsController>("LocationStatsController");
    types.Add<MapFollowPointer>("MapFollowPointer");
    types.Add<MapFollowUiPointer>("MapFollowUiPointer");
    types.Add<MapLabel>("MapLabel");
    types.Add<MapLabelsController>("MapLabelsController");
    types.Add<MapPointersController>("MapPointersController");
    types.Add<SpeedUpButtonController>("SpeedUpButtonController");
}

}  // namespace game
