/*
 * Holds the point controllers of the map between Attach and Detach. Location points are made and
 * dropped together, while event points come and go with the events of the movement model.
 */
#pragma once

#include "design/Namespace.h"
#include "platform/base/Owned.h"
#include "platform/base/Subscriptions.h"

#include <map>
#include <string>
#include <vector>

namespace game {

class GameManager;
class GlobalMapEvent;
class GlobalMapEventPointController;
class GlobalMapEventPointsContainer;
class GlobalMapLocationDescription;
class GlobalMapLocationPointController;
class GlobalMapLocationPointsContainer;
class GlobalMapMovement;
class GlobalMapUiController;
struct GlobalMapContainer;

/// Keeps one point for each permanent location and for each visible event. Owned by GlobalMapController.
class GlobalMapPointsController : public Tracked {
 public:
    // Creates no points yet, but both view lists in the container must be set, as they are
    // dereferenced here.
    GlobalMapPointsController(GameManager& manager, GlobalMapUiController& ui,
                              const GlobalMapContainer& container);
    ~GlobalMapPointsController();

    void Attach();
    void Detach();

 private:
    void OnEventSpawned(GlobalMapMovement&, GlobalMapEvent& event);
    void OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription*);
    void SpawnEventPoint(const GlobalMapLocationDescription& location);
    // Returns the view to the pool but leaves the map entry, which the caller erases afterwards.
    void FreeEventPoint(GlobalMapEventPointController& point);

    GameManager& _manager;
    GlobalMapUiController& _ui;
    GlobalMapMovement& _movement;
    GlobalMapLocationPointsContainer& _locationList;
    GlobalMapEventPointsContainer& _eventList;
    std::vector<Owned<GlobalMapLocationPointController>> _locationPoints;
    // At most one event point for each location. Call FreeEventPoint before erasing an entry, or
    // its view never gets back to the pool.
    std::map<std::string, Owned<GlobalMapEventPointController>> _eventPoints;  // by map location id
    Subscriptions _subscriptions;
};

}  // namespace game
