/*
 * Declares the root controller of the map scene, the handles it reads from the scene and the small
 * model through which the HUD reports back. Handles refer to scene objects and are filled by Read,
 * while the Owned controllers are created by Init and belong to this class. A request to enter a
 * location travels from the HUD through GlobalMapPlayerModelView to the controller, which
 * subscribes to it in Init.
 */
#pragma once

#include "app/scenes/ISceneController.h"
#include "platform/base/Owned.h"

namespace game {

class DialogsController;
class GlobalMapEvent;
class GlobalMapEventPointsContainer;
class GlobalMapLocationDescription;
class GlobalMapLocationPointsContainer;
class GlobalMapMovement;
class GlobalMapPlayerContainer;
class GlobalMapPlayerController;
class GlobalMapPointsController;
class GlobalMapUiController;
class HomeAssaultPointContainer;
class HomeAssaultPointController;
class MapTerrain;
class ObjectsCacheItem;
class QualitySetterGlobalMap;
class RoadController;

struct GlobalMapContainer {
    void Read(Fields& fields);

    Handle<MapTerrain> Terrain;
    Handle<GlobalMapPlayerContainer> PlayerPoint;
    Handle<GlobalMapLocationPointsContainer> LocationPoints;
    Handle<GlobalMapEventPointsContainer> EventPoints;
    // Qualified with the namespace because the member has the same name as its type; the same
    // holds for the handles in the controller below.
    Handle<game::RoadController> RoadController;
    Handle<QualitySetterGlobalMap> GraphicsController;
    Handle<HomeAssaultPointContainer> HomeAssault;
};

/// What the map's HUD asks of the scene.
struct GlobalMapPlayerModelView {
    // Only raises the event. Before Init has subscribed, or after Dispose has cleared the
    // subscription, the controller does not react.
    void EnterLocation() const { CallEnteredLocation(); }
    void CallEnteredLocation() const { EnteredLocation.Raise(); }

    /// The player wants to go into the location where they stand.
    Event<> EnteredLocation;
};

/// The root of the scene "global_map". Init builds it behind the loading screen; ShowMap attaches the markers
/// and points to the models.
class GlobalMapController final : public GlobalMapControllerBase {
 public:
    GlobalMapController();
    ~GlobalMapController() override;

    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void ShowMap() override;
    void OnFrame() override;
    void Dispose() override;

    IUiController* UiController() const override;
    game::CharacterGenerationController* CharacterGeneration() const override;
    // Empty, so callers that loop over the equipment renderers do nothing on the map.
    std::vector<SkinnedMeshRenderer*> GetEquipRenderers() const override { return {}; }
    // Null until Init; the caller gets a plain pointer and must not delete it.
    game::CharacterModelView* CharacterModelView() const override { return _characterModelView.get(); }
    void SetEnableFog(bool enable) override;

    GlobalMapContainer Container;
    Handle<game::GlobalMapUiController> GlobalMapUiController;
    Handle<ObjectsCacheItem> ObjectPool;
    Handle<game::DialogsController> DialogsController;
    Handle<game::CharacterGenerationController> CharacterGenerationController;
    GlobalMapPlayerModelView PlayerModelView;

 private:
    void PlaceCamera();
    void ShowEventNotice();
    void OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription* place);
    void OnMoveStarted();
    void OnEnterLocation();

    // Not owned. Dispose uses it to tell whether there is anything to take down.
    GameManager* _manager = nullptr;
    // Part of the player, so it is not owned here; set by Init.
    GlobalMapMovement* _movement = nullptr;
    Owned<game::CharacterModelView> _characterModelView;
    Owned<GlobalMapPlayerController> _playerController;
    Owned<GlobalMapPointsController> _pointsController;
    Owned<HomeAssaultPointController> _homeAssaultController;
};

}  // namespace game
