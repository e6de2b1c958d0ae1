/*
 * Shows the player's trip on the map, split between a component that draws and a controller that
 * listens. The controller subscribes to the movement model in Attach, and its handlers tell the
 * container to start a trip or change the icon. Between events, Update has the container read the
 * model and slide the marker along the road, and keeps the engine sound going during a ride. The
 * container must be given its model and road controller through Init before a trip starts, which
 * the controller's constructor does.
 */
#include "globalmap/scene/markers/GlobalMapPlayerController.h"

#include "app/AudioViews.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/hud/FloatingTexts.h"
#include "app/pools/ObjectsCacheManager.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/scene/GlobalMapController.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/roads/RoadController.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/TravelButtons.h"
#include "platform/base/Math.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "transport/TransportModels.h"
#include "ui/TextHelper.h"
#include "ui/follow/Followers.h"
#include "world/player/Player.h"

namespace game {

void GlobalMapPlayerContainer::Read(Fields& fields) {
    fields.Need("root", _root);
    fields.Need("icon", _icon);
    fields.Need("defaultIcon", _defaultIcon);
    fields.Need("walkIcon", _walkIcon);
    fields.Need("runIcon", _runIcon);
    fields.Need("rideIcon", _rideIcon);
    fields.Need("timeLabel", _timeLabel);
    fields.Need("notifyTransform", NotifyTransform);
    fields.Need("followPoint", FollowPoint);
    fields.Need("goInButton", GoInButtonController);
}

void GlobalMapPlayerContainer::Init(Canvas& canvas, Camera& camera, GlobalMapMovement& movement,
                                    RoadController& roadController) {
    // Both pointers are null until this runs, and StartMove, UpdateMovement and UpdateIcon
    // dereference them unchecked.
    _movement = &movement;
    _roadController = &roadController;
    FollowPoint->Init(canvas, camera);
    _timeLabel->SetEnabled(false);
}

// Ends any slide in progress whichever value is passed, so a trip has to be started after this
// call, not before it.
void GlobalMapPlayerContainer::SetActive(bool value) {
    _root->SetActive(value);
    _timeLabel->SetEnabled(false);
    _isMove = false;
    FollowPoint->Stop();
}

void GlobalMapPlayerContainer::SetPosition(Vector2 position) {
    FollowPoint->SetPosition(MapToWorld(position, RoadHeight));
}

void GlobalMapPlayerContainer::StartMove() {
    const Vector2 start = _movement->LastGlobalMapLocationDescription().Position();
    const Vector2 target = _movement->GlobalMapLocationDescription().Position();
    // The model's position is divided by this straight length to get a fraction of the trip, which
    // is then applied to the generated road. At position 10 of 40 the marker is at 0.25 of the
    // road, however it bends.
    _distance = Length(target - start);
    _roadController->Generate(start, target, _movement->SignA(), _movement->SignB(),
                              *_roadController->WalkLineRenderer);
    // Generate has to come first, because the road is built from the controller's Positions.
    _road = GlobalMapRoad(_roadController->Positions, MapToWorld(target, RoadHeight));
    _road.SetCurrentSegment(0);
    // Mirrors the sprite for a trip to the left; a trip with equal x values counts as leftward
    // too.
    _icon->Object()->SetLocalScale({target.x > start.x ? 1 : -1, 1, 1});
    FollowPoint->SetPosition(_road.GetNextPosition(0));
    _timeLabel->SetEnabled(true);
    _isMove = true;
}

void GlobalMapPlayerContainer::UpdateMovement() {
    if (!_isMove) return;
    // The flag is refreshed after the early return, so the frame in which the movement ends still
    // runs once with a fraction of 1. That puts the marker at the road's end and hides the label;
    // later frames return at once.
    _isMove = _movement->IsMoving();
    const float fraction = _isMove ? _movement->Position() / _distance : 1;
    FollowPoint->UpdatePoint(_road.GetNextPosition(fraction));
    RoadController::SetProgress(*_roadController->WalkLineRenderer, fraction);
    _isMove ? UpdateTimeLabel() : _timeLabel->SetEnabled(false);
}

void GlobalMapPlayerContainer::UpdateIcon(bool hasVehicle) {
    if (!_movement->IsMoving()) return _icon->SetSprite(hasVehicle ? _rideIcon : _defaultIcon);
    // Riding takes precedence over a boost, and walking is what remains.
    _icon->SetSprite(_movement->IsRide() ? _rideIcon : _movement->IsBoosted() ? _runIcon : _walkIcon);
}

void GlobalMapPlayerContainer::UpdateTimeLabel() {
    // Adding one after truncating keeps the countdown from reaching zero while time is left: 4.2
    // shows as 5 and 0.3 as 1.
    const int seconds = TruncateToInt(_movement->TimeLast()) + 1;
    // The text is rebuilt only when the whole second changes, not on each frame.
    if (std::exchange(_shownSeconds, seconds) != seconds) {
        _timeLabel->SetText(TextHelper::ParsTimeDigits(seconds, false));
    }
}

GlobalMapPlayerController::GlobalMapPlayerController(GameManager& manager,
                                                     GlobalMapController& sceneController)
    : _manager(manager),
      _movement(manager.Player()->GlobalMapMovement()),
      _container(*sceneController.Container.PlayerPoint),
      _roadController(*sceneController.Container.RoadController) {
    const GlobalMapUiController& ui = *sceneController.GlobalMapUiController;
    _container.Init(*ui.MainCanvas(), ui.MapCamera(), _movement, _roadController);
    _container.GoInButtonController->Init(manager, sceneController);
}

void GlobalMapPlayerController::Attach() {
    const Vector2 position = _movement.GlobalMapLocationDescription().Position();
    // This comes before the rest because it stops the follow point and clears the moving flag,
    // which would undo a trip begun by OnMoveStarted below.
    _container.SetActive(true);
    _container.FollowPoint->Follow(MapToWorld(position, RoadHeight));
    _subscriptions.Add<&GlobalMapPlayerController::OnMoveStarted>(_movement.MoveStarted, this);
    _subscriptions.Add<&GlobalMapPlayerController::OnArrived>(_movement.Arrived, this);
    _subscriptions.Add<&GlobalMapPlayerController::OnChangeSpeed>(_movement.ChangeSpeed, this);
    // A trip already under way is set up from its beginning here, and the next Update moves the
    // marker to the real position.
    _movement.IsMoving() ? OnMoveStarted() : _container.SetPosition(position);
    UpdateIcon();
}

void GlobalMapPlayerController::Detach() {
    _container.GoInButtonController->Dispose();
    _subscriptions.Clear();
    _container.SetActive(false);
}

void GlobalMapPlayerController::Update() {
    _container.UpdateMovement();
    // A new piece starts only once the last routine is done, so pieces do not pile up frame after
    // frame.
    if (_movement.IsMoving() && _movement.IsRide() && _engine.IsDone())
        _engine = _container.StartRoutine(PlayEngine());
}

void GlobalMapPlayerController::OnMoveStarted() {
    // Forgets the previous trip's ride, so that a speed change on a new trip made on foot is not
    // taken for the end of a ride.
    _isRide = false;
    _container.StartMove();
    UpdateIcon();
}

void GlobalMapPlayerController::OnArrived() {
    _isRide = false;
    RoadController::Clear(*_roadController.WalkLineRenderer);
    UpdateIcon();
}

void GlobalMapPlayerController::OnChangeSpeed() {
    const bool riding = _movement.IsRide();
    // Only a change from riding to not riding shows the notice; a switch between walking and
    // running leaves the flag false and just updates the icon.
    if (std::exchange(_isRide, riding) && !riding) ShowOutOfFuel();
    UpdateIcon();
}

void GlobalMapPlayerController::UpdateIcon() {
    _container.UpdateIcon(_manager.Player()->Transport().GetCurrent() != nullptr);
}

/// One piece of the running engine, which fades into the next.
Routine GlobalMapPlayerController::PlayEngine() {
    constexpr std::string_view Sound = "sounds_other_chopper_ride";
    _manager.SoundManager->PlaySound(Sound);
    // Waiting for the clip's length keeps the routine alive while it plays, which is how Update
    // knows when to start the next one.
    co_await Seconds{_manager.References().AudioViews()[Sound].Length()};
}

void GlobalMapPlayerController::ShowOutOfFuel() {
    constexpr float Lift = 70, Delay = 0.5f, Lifetime = 2;
    constexpr int FontSize = 32;
    // The pool may give nothing; the notice is then skipped, but the stop sound still plays.
    if (auto* notice = _manager.CacheManager->Take<UiNotifyHudController>(CacheType::Object,
                                                                          UiNotifyHudController::PoolKey)) {
        notice->Init(_manager);
        SceneObject& object = *notice->Object();
        object.SetPosition(_container.NotifyTransform->Position());
        // The lift is added in local units after the world position is set; the other way round,
        // SetPosition would overwrite it.
        object.SetLocalPosition(object.LocalPosition() + Vector3(0, Lift, 0));
        notice->Show(TextHelper::Translate("out_of_fuel"), FontSize, Delay, Lifetime, NotifyHudType::Bad);
    }
    _manager.SoundManager->PlaySound("sounds_other_chopper_stop");
}

}  // namespace game
