/*
 * Creates the controllers of the map's points and takes them down again. Attach goes through the
 * locations once: a location with an event gets a pooled view, the others the fixed view with
 * their id. From then on the movement model's events add and remove event points, and Detach
 * removes whatever is left.
 */
#include "globalmap/scene/points/GlobalMapPointsController.h"

#include "app/GameManager.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/scene/GlobalMapController.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/points/GlobalMapPointContainers.h"
#include "globalmap/scene/points/GlobalMapPointController.h"
#include "platform/base/Log.h"
#include "world/player/Player.h"

namespace game {

GlobalMapPointsController::GlobalMapPointsController(GameManager& manager, GlobalMapUiController& ui,
                                                     const GlobalMapContainer& container)
    : _manager(manager),
      _ui(ui),
      _movement(manager.Player()->GlobalMapMovement()),
      _locationList(*container.LocationPoints),
      _eventList(*container.EventPoints) {
    // Attach looks the views up by id, so the index has to exist before it.
    _locationList.Init();
}

GlobalMapPointsController::~GlobalMapPointsController() = default;

void GlobalMapPointsController::Attach() {
    for (const auto& [id, location] : _movement.GlobalMapDescription().Locations()) {
        const GlobalMapLocationViewDescription& view = MapLocationView(_manager, *location);
        if (!view.Event().empty()) {
            const GlobalMapEvent& event = _movement.Events()[view.Event()];
            // Several locations may name the same event; only the one the event currently points
            // at gets a view.
            if (event.MapLocation() == location.get() && event.IsVisible()) SpawnEventPoint(*location);
        } else if (GlobalMapLocationPointContainer* container = _locationList.Get(view.Id())) {
            _locationPoints.push_back(MakeOwned<GlobalMapLocationPointController>(
                _manager, _ui, *location, *container, id == _movement.HomeLocationId()));
            _locationPoints.back()->Attach();
        }
    }
    _subscriptions.Add<&GlobalMapPointsController::OnEventSpawned>(_movement.EventSpawned, this);
    // Covers hidden events too, since they may spawn later and then end.
    for (const auto& [id, event] : _movement.Events()) {
        _subscriptions.Add<&GlobalMapPointsController::OnEventEnded>(event->Ended, this);
    }
}

void GlobalMapPointsController::Detach() {
    // Goes first, so that no event can change the two collections while they are being emptied.
    _subscriptions.Clear();
    for (const auto& point : _locationPoints) point->Detach();
    _locationPoints.clear();
    for (const auto& [id, point] : _eventPoints) FreeEventPoint(*point);
    _eventPoints.clear();
}

void GlobalMapPointsController::OnEventSpawned(GlobalMapMovement&, GlobalMapEvent& event) {
    SpawnEventPoint(*event.MapLocation());
}

void GlobalMapPointsController::OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription*) {
    // Entries are keyed by location, so the event is matched by address. The view is freed inside
    // the predicate, while the controller still exists.
    std::erase_if(_eventPoints, [&](const auto& entry) {
        if (&entry.second->EventModel != &event) return false;
        FreeEventPoint(*entry.second);
        return true;
    });
}

void GlobalMapPointsController::SpawnEventPoint(const GlobalMapLocationDescription& location) {
    const std::string& id = location.Id();
    // A location that already has a point takes no view from the pool. Replacing its entry would
    // destroy an attached controller without Detach. Both this case and an empty pool end in the
    // warning.
    GlobalMapEventPointContainer* container = _eventPoints.contains(id) ? nullptr : _eventList.Get(id);
    if (!container) return LogWarning("no free point for the map event at \"" + id + "\"");
    auto& point = _eventPoints[id] =
        MakeOwned<GlobalMapEventPointController>(_manager, _ui, location, *container);
    point->Attach();
}

void GlobalMapPointsController::FreeEventPoint(GlobalMapEventPointController& point) {
    // Detach must come before Free, because the pool hands out the view freed last first.
    point.Detach();
    _eventList.Free(point.EventLocationContainer);
}

}  // namespace game
