/*
 * Owns the location actions from their Init to their Dispose.
 */
#include "world/systems/LocationActionSystem.h"

#include <utility>

namespace game {

void LocationActionSystem::Add(std::shared_ptr<LocationActionBase> action) {
    action->Init();
    System::Add(*_actions.emplace_back(std::move(action)));
}

void LocationActionSystem::OnRemoved(LocationActionBase& action) {
    const auto owned = std::ranges::find(_actions, &action, &std::shared_ptr<LocationActionBase>::get);
    if (owned == _actions.end()) return;
    action.Dispose();
    _actions.erase(owned);
}

void LocationActionSystem::DisposeAll() {
    // The member list is emptied first, so that OnRemoved finds nothing to dispose a second time.
    // The exchanged list keeps the actions alive through the loop.
    for (const auto& action : std::exchange(_actions, {})) {
        action->Dispose();
        Remove(*action);
    }
}

}  // namespace game
