/*
 * Shows a raid on the player's home as a marker that first marches along a road and then stands
 * beside the home during the assault. The controller reads the raid's state once in Attach and
 * afterwards follows its events, choosing the icon, timer and home marker. The container does the
 * movement: ShowMoving stores the road and the time span, and InnerUpdate turns the current time
 * into a place on that road. Separately, the late frame step shifts the marker's plate when it
 * would be cut off by the label area.
 */
#include "globalmap/scene/markers/HomeAssaultPointController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/roads/RoadController.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "platform/base/Math.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "ui/follow/LabelPlacement.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct March {
    Vector2 from, to;
};

// Pulls the end of the road one unit back towards the start: from (10, 0) to a home at (0, 0), the
// march ends at (1, 0).
March MarchOf(const GlobalMapMovement& movement, const HomeAssaultModel& homeAssault) {
    const auto& locations = movement.GlobalMapDescription().Locations();
    const Vector2 from = locations[homeAssault.OutLocationId()].Position();
    return {from, MoveTowards(locations[movement.HomeLocationId()].Position(), from, 1)};
}

}  // namespace

void HomeAssaultPointContainer::Read(Fields& fields) {
    GlobalMapEventPointContainer::Read(fields);
    fields.Need("marchIcon", IconRoot);
    fields.Need("assaultIcon", IconRoot2);
    fields.Need("plate", _plate);
    fields.Get("obstacles", _obstacles);
}

void HomeAssaultPointContainer::OnLateFrame() {
    if (!Root->IsActive()) return;
    SceneObject& object = *_plate->Object();
    // The laid-out position is remembered on first use and restored before each measurement.
    // Without that, the plate would be measured where the last frame moved it, and shifts would
    // add up.
    if (!_platePosition) _platePosition = object.LocalPosition();
    object.SetLocalPosition(*_platePosition);

    const SceneObject& canvas = *_plate->GetCanvas()->Object();
    const Rect marker = BoundsIn(canvas, *Root->Find<RectTransform>()), plate = BoundsIn(canvas, *_plate);
    const Rect screen = LabelArea(canvas);
    // Only the upper y edge and both x edges are tested. With an area from 0 to 100 in x, a plate
    // from 90 to 110 is cut.
    const bool isCut = plate.y + plate.height > screen.y + screen.height || plate.x < screen.x ||
                       plate.x + plate.width > screen.x + screen.width;
    // Once the marker's centre leaves the area, the plate is left in its laid-out place and goes
    // off with it.
    if (!isCut || !screen.Contains(marker.Center())) return;
    std::vector<Rect> obstacles = VisibleBounds(_obstacles, canvas);
    // The marker counts as an obstacle too, so that the plate is not placed over its own marker.
    obstacles.push_back(marker);
    // One plate goes in, so the first result is its own; if that is empty, the restored position
    // stands.
    if (const auto shift = PlaceLabels({&plate, 1}, std::move(obstacles), screen).front())
        object.SetLocalPosition(*_platePosition + Vector3(*shift, 0));
}

void HomeAssaultPointContainer::ShowMoving(const GlobalMapMovement& movement, RoadController& roadController,
                                           const HomeAssaultModel& homeAssault) {
    const auto [from, to] = MarchOf(movement, homeAssault);
    _roadController = &roadController;
    roadController.Generate(from, to, homeAssault.SignA(), homeAssault.SignB(),
                            *roadController.HomeAssaultLineRenderer);
    _startTime = homeAssault.StartTime();
    _targetTime = _startTime + homeAssault.WayTime();
    _road = GlobalMapRoad(roadController.Positions, MapToWorld(to, RoadHeight));
    // Needs both times set above. The raid may be well under way when the map opens, so the road
    // starts from the current progress rather than from zero.
    const float progress = Progress(TsNow());
    _road.SetCurrentSegment(progress);
    Follow(_road.GetNextPosition(progress));
    _isMarching = true;
}

void HomeAssaultPointContainer::ShowAssault(const GlobalMapMovement& movement,
                                            const HomeAssaultModel& homeAssault) {
    Follow(MapToWorld(MarchOf(movement, homeAssault).to, RoadHeight));
    // StopMarching uses _roadController, which is null until ShowMoving has run. An assault shown
    // without a march before it must therefore skip the call.
    if (_isMarching) StopMarching();
}

void HomeAssaultPointContainer::InnerUpdate() {
    GlobalMapEventPointContainer::InnerUpdate();
    if (!_isMarching) return;
    const double now = TsNow();
    FollowPoint->SetPosition(_road.GetNextPosition(Progress(now)));
    // The march ends by the clock here, without waiting for the raid's Assaulted event.
    if (now >= _targetTime) StopMarching();
    RoadController::SetProgress(*_roadController->HomeAssaultLineRenderer, Progress(now));
}

// A start at 100 and a target of 300 give 0.25 at 150. The result is not clamped, so it exceeds 1
// once the target time has passed.
float HomeAssaultPointContainer::Progress(double now) const {
    return static_cast<float>((now - _startTime) / (_targetTime - _startTime));
}

void HomeAssaultPointContainer::StopMarching() {
    _isMarching = false;
    RoadController::Clear(*_roadController->HomeAssaultLineRenderer);
}

HomeAssaultPointController::HomeAssaultPointController(GameManager& manager,
                                                       GlobalMapLocationPointContainer& homePointContainer,
                                                       RoadController& roadController,
                                                       GlobalMapUiController& globalMapUiController,
                                                       HomeAssaultPointContainer& container)
    : _manager(manager),
      _homePoint(homePointContainer),
      _roadController(roadController),
      _container(container),
      _homeAssault(*manager.Player()->HomeAssaults().Get<HomeAssaultModel>("0")) {
    container.Init(*globalMapUiController.MainCanvas(), globalMapUiController.MapCamera());
}

void HomeAssaultPointController::Attach() {
    // The events report only later changes, so a raid already running or assaulting has to be
    // shown from its state. ASSAULT and SPAWN look the same on the map, and any other state shows
    // nothing new.
    const int state = _homeAssault.State();
    if (state == HomeAssaultModel::RUN) ShowMarching();
    if (state == HomeAssaultModel::ASSAULT || state == HomeAssaultModel::SPAWN) ShowAssault();
    _subscriptions.Add<&HomeAssaultPointController::ShowMarching>(_homeAssault.Runed, this);
    _subscriptions.Add<&HomeAssaultPointController::ShowAssault>(_homeAssault.Assaulted, this);
    _subscriptions.Add<&HomeAssaultPointController::Hide>(_homeAssault.Deactivated, this);
    _subscriptions.Add<&HomeAssaultPointController::OnClick>(_container.OnClick, this);
}

void HomeAssaultPointController::Detach() {
    // Hiding also brings back the home marker and closes an open notice, so neither outlasts the
    // controller's work on the map.
    Hide();
    _subscriptions.Clear();
}

void HomeAssaultPointController::ShowMarching() {
    ShowIcon(true);
    // The timer counts to the same moment that ShowMoving uses as the end of the road.
    _container.SetTimer(_homeAssault.StartTime() + _homeAssault.WayTime());
    _container.ShowMoving(_manager.Player()->GlobalMapMovement(), _roadController, _homeAssault);
}

void HomeAssaultPointController::ShowAssault() {
    ShowIcon(false);
    _container.ShowAssault(_manager.Player()->GlobalMapMovement(), _homeAssault);
    // The assault marker stands in for the home marker, which stays hidden until Hide turns it on
    // again.
    _homePoint.Marker->SetActive(false);
}

void HomeAssaultPointController::ShowIcon(bool isMarching) {
    _container.SetActive(true);
    // Exactly one of the two icons is on at a time, and the timer goes with the marching one.
    _container.IconRoot->SetActive(isMarching);
    _container.IconRoot2->SetActive(!isMarching);
    _container.SetTimerActive(isMarching);
}

void HomeAssaultPointController::Hide() {
    // MapOverlayDialogs throws when another overlay set is current, so Hide, and with it Detach,
    // has to run while the map's set is still in place.
    OkNotifyDialog& notice = *MapOverlayDialogs(_manager).HomeAssaultDialog;
    if (notice.IsShow()) notice.NativeReturn();
    _container.ClearTimer();
    _container.SetActive(false);
    _homePoint.Marker->SetActive(true);
}

void HomeAssaultPointController::OnClick() {
    PlayClickSound(_manager);
    MapOverlayDialogs(_manager).HomeAssaultDialog->Show();
}

}  // namespace game
