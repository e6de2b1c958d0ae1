/*
 * Runs the map scene from loading to teardown. Init wires the interface, dialogs, markers and
 * sounds to the player's movement model, and needs Read to have filled the handles first. ShowMap
 * then attaches the controllers that Init made, and OnFrame keeps the player marker up to date.
 * Signals from the movement, its events and the HUD come back as the On methods, which free or
 * load locations and close outdated dialogs. Dispose undoes the wiring and clears the manager
 * pointer, which marks the scene as closed.
 */
#include "globalmap/scene/GlobalMapController.h"

#include "actors/CharacterModelView.h"
#include "app/GameManager.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/loading/LoadManager.h"
#include "app/loading/Prewarm.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/save/LocationsManager.h"
#include "app/scenes/GameSceneManager.h"
#include "app/services/AnalyticsManager.h"
#include "battle/animation/CharacterGenerationController.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/events/GlobalMapEvent.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/markers/GlobalMapPlayerController.h"
#include "globalmap/scene/markers/HomeAssaultPointController.h"
#include "globalmap/scene/points/GlobalMapPointsController.h"
#include "globalmap/scene/roads/RoadController.h"
#include "globalmap/scene/terrain/MapTerrain.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/GoToDialog.h"
#include "inventory/progress/ActionDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "location/scene/rendering/QualitySetter.h"
#include "platform/scene/Fields.h"
#include "world/player/Player.h"

namespace game {
namespace {

// The limit itself still counts: an event that started 10 seconds ago is announced, one that
// started 11 seconds ago is not.
constexpr double FreshEventSeconds = 10;

/// Null for an event that is not announced.
YesNowNotifyDialog* NoticeOf(const GlobalOverlayDialogsController& dialogs, std::string_view eventId) {
    if (eventId == "airdrop") return dialogs.AirdropNotifyDialog.Get();
    if (eventId == "trader") return dialogs.TraderNotifyDialog.Get();
    if (eventId == "aircraft" || eventId == "gas_station") return dialogs.PlaneNotifyDialog.Get();
    if (eventId == "bike") return dialogs.BikeNotifyDialog.Get();
    if (eventId == "tirex_event") return dialogs.TirexNotifyDialog.Get();
    if (eventId == "crashed_car") return dialogs.CrashedCarNotifyDialog.Get();
    return nullptr;
}

}  // namespace

void GlobalMapContainer::Read(Fields& fields) {
    fields.Need("terrain", Terrain);
    fields.Need("playerPoint", PlayerPoint);
    fields.Need("locationPoints", LocationPoints);
    fields.Need("eventPoints", EventPoints);
    fields.Need("roads", RoadController);
    fields.Need("graphics", GraphicsController);
    fields.Need("homeAssault", HomeAssault);
}

// Defaulted here and not in the header, where the types of the Owned members are only forward
// declared; destroying them needs the full types.
GlobalMapController::GlobalMapController() = default;
GlobalMapController::~GlobalMapController() = default;

void GlobalMapController::Read(Fields& fields) {
    Container.Read(fields);
    fields.Need("ui", GlobalMapUiController);
    fields.Need("objectPool", ObjectPool);
    fields.Need("dialogs", DialogsController);
    fields.Need("characterGeneration", CharacterGenerationController);
}

void GlobalMapController::Init(GameManager& manager) {
    _manager = &manager;
    Player& player = Player::Of(manager.Player());
    _movement = &player.GlobalMapMovement();
    CharacterGenerationController->Init();
    ObjectPool->FillScreenPool();
    manager.CacheManager->Add(CacheType::Object, *ObjectPool);
    // Made before the interface is initialised, since that receives this controller and can ask it
    // for the view.
    _characterModelView = MakeOwned<game::CharacterModelView>(player.Character());

    GlobalMapUiController->Init(manager, *this);
    DialogsController->Init(manager, this);
    manager.ModelView.DialogsModel.SetDialogs(DialogsController.Get());
    player.RegularReward();

    _playerController = MakeOwned<GlobalMapPlayerController>(manager, *this);
    _pointsController = MakeOwned<GlobalMapPointsController>(manager, *GlobalMapUiController, Container);
    _subscriptions.Add<&GlobalMapController::OnEnterLocation>(PlayerModelView.EnteredLocation, this);
    _subscriptions.Add<&GlobalMapController::OnMoveStarted>(_movement->MoveStarted, this);
    // Subscribes to each entry of the event table, running or not, so an event that starts later
    // is covered too.
    for (const auto& [id, event] : _movement->Events()) {
        _subscriptions.Add<&GlobalMapController::OnEventEnded>(event->Ended, this);
    }
    manager.SoundManager->StopBattleSound();
    // Has to follow the interface's Init and the assignment of the movement, as it uses both.
    PlaceCamera();

    GlobalMapLocationPointContainer* home = Container.LocationPoints->Get("home");
    // The raid marker is built on the home point, so a map without one cannot be opened. The
    // exception leaves Init half done, with the manager already set.
    if (!home) throw std::runtime_error("the global map has no point \"home\"");
    _homeAssaultController = MakeOwned<HomeAssaultPointController>(
        manager, *home, *Container.RoadController, *GlobalMapUiController, *Container.HomeAssault);
    manager.SoundManager->PlayBattleSound("music_map");
    ShowEventNotice();
    manager.ModalDialogsManager->ConnectionLostDialog->SetInitedPlayer();
    const ActionDescription& dailyReward = manager.References().Actions()["daily_reward"];
    if (dailyReward.Check(&player)) dailyReward.Make(&player);

    // The terrain is built around the positions of all locations in the map description, not only
    // those the player has visited.
    std::vector<Vector2> sites;
    for (const auto& [id, location] : _movement->GlobalMapDescription().Locations()) {
        sites.push_back(location->Position());
    }
    Container.Terrain->Build(std::move(sites));
    Container.GraphicsController->Init(manager);
    StartRoutine(Prewarm(Object()));
    // Raised last, so listeners find the controllers, the terrain and the graphics already set up.
    OnInited.Raise();
}

void GlobalMapController::PlaceCamera() {
    const GlobalMapUiContainer& ui = GlobalMapUiController->Container;
    SceneObject& rig = *ui.CameraSystemTransform;
    // Starts over the player's current location and keeps the rig's own height for this step.
    // Enabling the drag afterwards also runs its position through the clamp.
    rig.SetPosition(MapToWorld(_movement->GlobalMapLocationDescription().Position(), rig.Position().y));
    ui.MapCameraDrag->Init();
    ui.MapCameraDrag->SetEnable(true);
}

void GlobalMapController::ShowEventNotice() {
    YesNowNotifyDialog* notice = nullptr;
    Vector2 position{0, 0};
    for (const auto& [id, event] : _movement->Events()) {
        // A start time of 0 marks an event that has not started, and without this test it would
        // depend on the clock alone to be skipped.
        if (event->StartTs() == 0 || _manager->TsNow().Now() - event->StartTs() > FreshEventSeconds) continue;
        if (id == "trader") _manager->AnalyticsManager->SendTraderComing();
        // Comes after the trader's analytics call, so that call is made even if another event
        // already has the notice. Only one notice is shown: the first fresh event with a location
        // and a dialog wins, and its position is kept with it.
        if (notice || !event->MapLocation()) continue;
        notice = NoticeOf(MapOverlayDialogs(*_manager), id);
        position = event->MapLocation()->Position();
    }
    if (!notice) return;
    notice->Show();
    // The handle and the position are captured by value because the answer comes after this method
    // has returned.
    notice->AddOnConfirm([drag = GlobalMapUiController->Container.MapCameraDrag, position](bool accepted) {
        if (accepted) drag->Focus(MapToWorld(position));
    });
    _manager->SoundManager->PlaySound("sounds_interface_start_event");
}

/// Dialogs that speak of the event would no longer be true.
void GlobalMapController::OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription* place) {
    const GlobalOverlayDialogsController& dialogs = MapOverlayDialogs(*_manager);
    YesNowNotifyDialog* notice = NoticeOf(dialogs, event.Id());
    // Nothing is closed for an event without a notice or with one that is not on screen.
    if (notice && notice->IsShow()) notice->NativeReturn();
    GoToDialog& travel = *dialogs.GoToDialog;
    // The travel dialog closes only if it points to the place of the ended event; a trip to
    // another location stays open.
    if (travel.IsShow() && travel.Destination() == place) travel.Hide();
}

void GlobalMapController::ShowMap() {
    _playerController->Attach();
    _pointsController->Attach();
    _homeAssaultController->Attach();
}

void GlobalMapController::OnFrame() {
    // The marker controller does not exist until Init has made it, so earlier frames do nothing.
    if (_playerController) _playerController->Update();
}

void GlobalMapController::Dispose() {
    // Null before Init and after a first Dispose, so a repeated call has no effect.
    if (!_manager) return;
    // Cleared first, so no signal reaches this controller while its parts are being taken down.
    _subscriptions.Clear();
    if (_pointsController) _pointsController->Detach();
    if (_playerController) _playerController->Detach();
    // The null tests matter when Init threw: without a home point, this controller was never made.
    if (_homeAssaultController) _homeAssaultController->Detach();
    // The model lets go of the dialogs before they are disposed, so it is not left pointing at
    // them.
    _manager->ModelView.DialogsModel.ClearDialogs();
    DialogsController->Dispose();
    GlobalMapUiController->Dispose();
    _manager->SoundManager->StopAllSound();
    _manager->SoundManager->SetListener(nullptr);
    Container.GraphicsController->Dispose();
    _manager->CacheManager->Remove(CacheType::Object);
    CharacterGenerationController->Dispose();
    _manager = nullptr;
}

void GlobalMapController::OnMoveStarted() {
    // Frees the last location, the one being left, whereas OnEnterLocation works with the current
    // one.
    _manager->LocationsManager->FreeLocation(_movement->LastGlobalMapLocationDescription().Id(),
                                             _movement->CurrentLevel(), false);
}

void GlobalMapController::OnEnterLocation() {
    // The loading screen goes up before the location is fetched and the scene switched. The scene
    // is then found through the id in the location's own description, which need not equal the map
    // location's id.
    _manager->LoadManager->SetLocationScreen(true);
    const auto location = _manager->LocationsManager->GetLocation(
        _movement->GlobalMapLocationDescription().Id(), _movement->CurrentLevel());
    _manager->GameSceneManager->SwitchLevel(
        _manager->References().LocationsView()[location->Description().Id()].Scene());
}

IUiController* GlobalMapController::UiController() const { return GlobalMapUiController.Get(); }

CharacterGenerationController* GlobalMapController::CharacterGeneration() const {
    return CharacterGenerationController.Get();
}

void GlobalMapController::SetEnableFog(bool enable) { Container.GraphicsController->SetEnableFog(enable); }

}  // namespace game
