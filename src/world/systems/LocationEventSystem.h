#pragma once

#include "location/model/events/ILocationEvent.h"
#include "world/System.h"

namespace game {

/// Runs the events of the current location. The player and the location outlive it.
class LocationEventSystem : public System<ILocationEvent> {
 public:
    LocationEventSystem(IEntity& player, IEntity& location)
        : System("location_event"), _player(player), _location(location) {}

 private:
    void UpdateItem(ILocationEvent& event, double deltaTime) override {
        event.Update(_player, _location, deltaTime);
    }

    IEntity& _player;
    IEntity& _location;
};

}  // namespace game
