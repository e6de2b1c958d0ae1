/*
 * Implements what all components share: guarded callbacks, enabling, coroutines and removal.
 * Changes of state go through SceneObject::UpdateRunning, while coroutines are kept by the world
 * under the component's address. Once a component is marked gone, enabling it, starting a routine
 * or destroying it again does nothing.
 */
#include "platform/scene/Component.h"

#include "platform/base/Event.h"
#include "platform/base/TypeName.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

void Component::Read(Fields&) {}

void Component::Call(void (Component::*callback)(), const char* name) {
    try {
        (this->*callback)();
    } catch (const std::exception& error) {
        LogCaught(name, &error);
    } catch (...) {
        LogCaught(name, nullptr);
    }
}

void Component::LogCaught(const char* call, const std::exception* error) const {
    const std::string place =
        std::string(call) + " of " + TypeName(typeid(*this)) + " on \"" + _object->Path() + "\"";
    platform::LogCaught(place.c_str(), error);
}

World& Component::GetWorld() const { return _object->GetWorld(); }
const FrameTime& Component::Time() const { return GetWorld().Time(); }

void Component::SetEnabled(bool enabled) {
    if (IsGone()) return;
    _enabled = enabled;
    SceneObject::UpdateRunning(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (IsGone() || !_object->IsActiveInHierarchy()) return {};
    // Set before Start, because the routine's first stretch runs inside it and may already call
    // StopRoutines or Destroy.
    _hasRoutines = true;
    return GetWorld().Routines().Start(this, std::move(routine));
}

void Component::StopRoutines() {
    // Clearing the flag first spares the world a search when no routine was started since the last
    // stop.
    if (!std::exchange(_hasRoutines, false)) return;
    GetWorld().Routines().StopAll(this);
}

void Component::Destroy() {
    if (IsGone()) return;
    // Marked first, so that a callback run by the steps below cannot enter Destroy again.
    MarkGone();
    StopRoutines();
    SceneObject::UpdateRunning(*this);
    auto& all = _object->_components;
    const auto it = std::ranges::find(all, this, &std::unique_ptr<Component>::get);
    // Ownership is taken out before the erase, which would otherwise free this object while its
    // method still runs.
    std::unique_ptr<Component> self = std::move(*it);
    all.erase(it);
    GetWorld().DeferFree(std::move(self));
}

}  // namespace platform
