/*
 * Updates registered systems in the order they were added, unless paused, and drops removed or
 * expired ones after each tick.
 */
#include "world/Engine.h"

#include "platform/base/Event.h"

#include <algorithm>

namespace game {

void Engine::Add(ISystem& system) {
    for (const Handle<ISystem>& other : _systems) {
        if (other && other->Id() == system.Id()) {
            throw std::invalid_argument("the engine already has a system \"" + system.Id() + "\"");
        }
    }
    _systems.push_back(&system);
}

// Erasing waits for the end of an update, so the running loop keeps its indices. Until then the id
// stays taken.
void Engine::Remove(ISystem& system) { _removed.push_back(&system); }

void Engine::Update(double deltaTime) {
    if (_inPause) return;
    for (size_t i = 0; i < _systems.size(); ++i) {  // grows when a system adds another one
        // A copy, because adding a system may reallocate the vector.
        const Handle<ISystem> system = _systems[i];
        if (system) Guarded(system->Id().c_str(), [&] { system->Update(deltaTime); });
    }
    std::erase_if(_systems,
                  [&](const Handle<ISystem>& it) { return !it || std::ranges::count(_removed, it) > 0; });
    _removed.clear();
}

}  // namespace game
