/*
 * Runs one map point, from showing its view to starting the trip. Attach sets the visibility from
 * the location's requirement and lets an observer report later changes. A tap opens the shared
 * GoToDialog, whose answer returns to OnConfirm or OnTier2Confirm. The location subclass adds the
 * plate and the home arrow, the event subclass the countdown, the 3D model and the edge arrow.
 * Both extend Attach and Detach and call the base version first.
 */
#include "globalmap/scene/points/GlobalMapPointController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/services/AnalyticsManager.h"
#include "design/Factory.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/points/ColliderButton.h"
#include "globalmap/scene/points/GlobalMapPointContainers.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/GoToDialog.h"
#include "globalmap/scene/ui/MapPointers.h"
#include "platform/base/Log.h"
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {
// The order fixes the values 0, 1 and 2 that are passed to HeroChangeLocation.
enum MoveType { Walking, Running, Riding };  // as analytics numbers them
}

GlobalMapPointController::GlobalMapPointController(GameManager& manager, GlobalMapUiController& ui,
                                                   const GlobalMapLocationDescription& location,
                                                   IGlobalMapPointContainer& container)
    : _manager(manager),
      _ui(ui),
      _player(*manager.Player()),
      _location(location),
      _view(MapLocationView(manager, location)),
      _container(container),
      _movement(_player.GlobalMapMovement()),
      _refill(manager) {
    // The view gets its canvas and camera here, once for each controller, because Attach already
    // makes it follow a position.
    container.Init(*ui.MainCanvas(), ui.MapCamera());
}

GlobalMapPointController::~GlobalMapPointController() = default;

void GlobalMapPointController::Attach() {
    const IRequirement& requirement = _location.Requirement();
    // The check gives the state at this moment; the observer below covers the changes after it.
    _container.SetActive(requirement.Check(&_player));
    _observer =
        FactoryManager::Factory().Build<IRequirementObserver>(requirement.Type(), _player, requirement);
    _subscriptions.Add<&GlobalMapPointController::OnRequirementObserverCompleted>(_observer->Completed, this);
    _subscriptions.Add<&GlobalMapPointController::OnRequirementObserverIncompleted>(_observer->Incompleted,
                                                                                    this);
    // Attached after both handlers are subscribed, so a report made during this call is not lost.
    // The handlers are virtual, so the event point's overrides are reached through them too.
    _observer->Attach();

    const Vector2 position = _location.Position();
    // Where no ground height is found the point is placed at height 0. The result is kept because
    // the view must be told to follow again whenever it reappears.
    _followPosition = MapToWorld(position, GroundHeight(_manager.GetWorld(), position).value_or(0));
    _container.Follow(_followPosition);
    _subscriptions.Add<&GlobalMapPointController::OnButtonClick>(_container.OnClick, this);
    const auto& opponents = _player.OpponentNames();
    if (const auto owner = opponents.find(_location.Id()); owner != opponents.end()) {
        _container.SetUserName(owner->second);
    }
}

// Subscriptions go first, so that nothing the observer reports while it is taken down can show the
// view again. The observer is null if Attach never ran.
void GlobalMapPointController::Detach() {
    _subscriptions.Clear();
    _refill.Cancel();
    _container.SetActive(false);
    if (_observer) _observer->Detach();
}

void GlobalMapPointController::OnRequirementObserverCompleted() {
    _container.SetActive(true);
    // Hiding the view stopped its following, so the position is handed over again.
    _container.Follow(_followPosition);
}

void GlobalMapPointController::OnRequirementObserverIncompleted() { _container.SetActive(false); }

// A tier level above 1 is enough by itself, even with a vehicle. At level 1 or below, the answer
// is true only while the location needs transport and the player has no current vehicle.
bool GlobalMapPointController::NeedsCrafting() const {
    return _view.TierLevel() > 1 || (_view.NeedTransport() && !_player.Transport().GetCurrent());
}

// Tells three cases apart. A normal location offers travel, one that needs crafting links to its
// recipe, and an oil pump shows the dialog with no answer handler attached here.
void GlobalMapPointController::OnButtonClick() {
    PlayClickSound(_manager);
    const bool isTravel = !_view.OilPump() && !NeedsCrafting();
    // Only travel taps are dropped while the player is moving or already there; the other two
    // cases still open the dialog. The current location is recognised by address, so both sides
    // must refer to the same description object.
    if (isTravel && (&_location == &_movement.GlobalMapLocationDescription() || _movement.IsMoving())) return;

    GoToDialog& dialog = *MapOverlayDialogs(_manager).GoToDialog;
    dialog.SetValues(_movement, _location);
    if (isTravel) {
        dialog.AttachToConfirm(*this, [this](bool result, bool ride) { OnConfirm(result, ride); });
    } else if (!_view.OilPump()) {
        dialog.AttachToConfirm(*this, [this](bool result, bool) { OnTier2Confirm(result); });
    }
    dialog.Show();
}

// Never starts a trip: a yes selects the craft dialog for the required recipe, and a no does
// nothing.
void GlobalMapPointController::OnTier2Confirm(bool result) {
    if (!result) return;
    _manager.ModelView.DialogsModel.Selection.SetItem(
        DialogParams{"craft", {{"recipe_id", _view.RequiredRecipe()}}});
}

// A false result does not cancel the trip, it means walking. True with ride set means riding, and
// true without it means running. The requirements are checked at the time of the answer, since the
// player's state can change while the dialog is open.
void GlobalMapPointController::OnConfirm(bool result, bool ride) {
    if (!_movement.CheckMoveToPoint(_location)) return;
    if (!result) {
        if (_location.WalkRequirement().Check(&_player)) Walk();
    } else if (ride) {
        TransportModel* vehicle = _player.Transport().GetCurrent();
        if (_location.RideRequirement().Check(&_player) &&
            _movement.CheckRideToPoint(_location, vehicle) == CheckRideResult::Avalable) {
            Ride(*vehicle);
        }
    } else if (_location.RunRequirement().Check(&_player)) {
        // If the boost cannot be paid for, the refill offer comes first and the run starts from
        // OnRefillAccepted.
        _movement.CheckStartBoostPrice(_location) ? Run() : _refill.Show([this] { OnRefillAccepted(); });
    }
}

void GlobalMapPointController::OnRefillAccepted() {
    // Time passes while the offer is open. Checking before Buy avoids paying for a run that can no
    // longer take place.
    if (!_location.RunRequirement().Check(&_player)) return Log("Cant reach point at time");
    if (_refill.Buy()) Run();
}

void GlobalMapPointController::Walk() {
    _movement.MoveToPoint(_location);
    _manager.AnalyticsManager->HeroChangeLocation(_location.Id(), Walking);
}

// The trip starts before the boost is tried. When the boost is refused the trip still goes on, and
// it is reported as Walking.
void GlobalMapPointController::Run() {
    _movement.MoveToPoint(_location);
    const bool canRun = _movement.CheckBoostMovement();
    canRun ? _movement.BoostMovement() : Log("Not enough energy!");
    _manager.AnalyticsManager->HeroChangeLocation(_location.Id(), canRun ? Running : Walking);
}

void GlobalMapPointController::Ride(TransportModel& transportModel) {
    _movement.MoveToPoint(_location);
    _movement.Ride(transportModel);
    _manager.AnalyticsManager->HeroChangeLocation(_location.Id(), Riding);
}

GlobalMapLocationPointController::GlobalMapLocationPointController(
    GameManager& manager, GlobalMapUiController& ui, const GlobalMapLocationDescription& location,
    GlobalMapLocationPointContainer& container, bool isHome)
    : GlobalMapPointController(manager, ui, location, container),
      _locationContainer(container),
      _isHome(isHome) {
    container.SetName(_view.Name());
}

void GlobalMapLocationPointController::Attach() {
    GlobalMapPointController::Attach();
    // The subscription below reports later changes only, so the plate is filled once by hand.
    UpdatePlate();
    // Crafting on the map can raise the level, and a garrison can return.
    _subscriptions.Add<&GlobalMapLocationPointController::UpdatePlate>(_player.OnChangePlayer, this);
    if (_isHome)
        _ui.MapPointers().Container.HomePointer->Follow(_locationContainer.RootTransform.Get(), true);
}

void GlobalMapLocationPointController::Detach() {
    GlobalMapPointController::Detach();
    // The home arrow is shared by the map, so no other point may stop it.
    if (_isHome) _ui.MapPointers().Container.HomePointer->Stop();
}

void GlobalMapLocationPointController::UpdatePlate() {
    const auto threat = _view.Stats().find("threat");
    // The marks are touched only for a farm location that has the stat. A stat value of size 3
    // gives three marks, and a cleared location passes 0, which hides them all.
    if (std::ranges::count(_view.Tags(), "farm") > 0 && threat != _view.Stats().end()) {
        _locationContainer.SetDifficulty(IsCleared(_manager, _location) ? 0 : threat->second.size());
    }
    const bool isLocked = NeedsCrafting() || !IsReachable(_manager, _location);
    // The same text serves both reasons for the lock; an empty term hides it.
    _locationContainer.SetLock(isLocked ? std::string_view(_view.RequiredPanelText()) : "");
}

GlobalMapEventPointController::GlobalMapEventPointController(GameManager& manager, GlobalMapUiController& ui,
                                                             const GlobalMapLocationDescription& location,
                                                             GlobalMapEventPointContainer& container)
    : GlobalMapPointController(manager, ui, location, container),
      EventLocationContainer(container),
      EventModel(_player.GlobalMapMovement().Events()[_view.Event()]) {
    container.SetName(_view.Name());
}

void GlobalMapEventPointController::Attach() {
    GlobalMapPointController::Attach();
    // Runs after the base Attach, so a paused event also clears a countdown that the observer may
    // have started there.
    UpdateView();
    _subscriptions.Add<&GlobalMapEventPointController::UpdateView>(EventModel.Paused, this);
    _subscriptions.Add<&GlobalMapEventPointController::UpdateView>(EventModel.Resumed, this);
    Create3DModel();
}

// The base call has already dropped the tap subscription on the model, so a model that is reused
// no longer reaches this controller. The arrow is released before the model it follows. Either
// handle may be null, and both are reset so that a later Attach starts afresh.
void GlobalMapEventPointController::Detach() {
    GlobalMapPointController::Detach();
    EventLocationContainer.ClearTimer();
    if (_pointer) _pointer->Dispose();
    if (_model) _model->Dispose();
    _pointer = nullptr;
    _model = nullptr;
}

void GlobalMapEventPointController::OnRequirementObserverCompleted() {
    GlobalMapPointController::OnRequirementObserverCompleted();
    // Becoming incomplete cleared the countdown, so it has to be started again.
    EventLocationContainer.SetTimer(EventModel.Ts());
}

void GlobalMapEventPointController::OnRequirementObserverIncompleted() {
    GlobalMapPointController::OnRequirementObserverIncompleted();
    EventLocationContainer.ClearTimer();
}

// A paused event gets its remaining pause value as fixed text with the timer hidden, a running one
// gets a live countdown. Once the end time is reached the countdown is just cleared, and the timer
// keeps its visibility.
void GlobalMapEventPointController::UpdateView() {
    EventLocationContainer.ClearTimer();
    if (EventModel.IsPaused()) {
        EventLocationContainer.SetFormatedTime(EventModel.PauseDeltaTime());
        EventLocationContainer.SetTimerActive(false);
    } else if (_manager.TsNow().Now() < EventModel.Ts()) {
        EventLocationContainer.SetTimerActive(true);
        EventLocationContainer.SetTimer(EventModel.Ts());
    }
}

void GlobalMapEventPointController::Create3DModel() {
    _model = _manager.CacheManager->Take<EventPoint3dController>(CacheType::Object, _view.Event3dModel());
    // Without a model the point still works through its UI button; it only lacks the arrow.
    if (!_model) return;
    _model->Init(_manager, MapToWorld(_location.Position()));
    // Tapping the model does the same as tapping the UI button.
    _subscriptions.Add<&GlobalMapEventPointController::OnButtonClick>(_model->ColliderButton->Clicked, this);
    if (_view.TierLevel() <= 1)
        _pointer = _ui.MapPointers().FollowEvent(*_model->Object(), _model->PointerIcon);
}

}  // namespace game
