#pragma once

#include "actors/actions/LocationAction.h"
#include "world/System.h"

#include <memory>
#include <vector>

namespace game {

/// Runs the location actions and keeps each alive until it is disposed, at the end of the pass after its
/// removal.
class LocationActionSystem : public System<LocationActionBase> {
 public:
    LocationActionSystem() : System("location_actions") {}

    /// Initialises the action.
    void Add(std::shared_ptr<LocationActionBase> action);
    /// Disposes and drops every action at once: for the end of a battle, after which no pass may follow.
    void DisposeAll();

 private:
    void UpdateItem(LocationActionBase& action, double deltaTime) override { action.Update(deltaTime); }
    void OnRemoved(LocationActionBase& action) override;

    std::vector<std::shared_ptr<LocationActionBase>> _actions;
};

}  // namespace game
