#pragma once

#include "platform/base/Event.h"
#include "world/System.h"

#include <memory>
#include <vector>

namespace game {

/// Something that happens in a location without a character doing it: a flying arrow.
class LocationActionBase : public Tracked {
 public:
    virtual ~LocationActionBase() = default;

    /// Its handler removes the action from the system.
    Event<LocationActionBase&> OnComplete;

    virtual void Init() = 0;
    virtual void Update(double deltaTime) = 0;
    virtual void Dispose() = 0;

 protected:
    void Complete() { OnComplete.Raise(*this); }
};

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
