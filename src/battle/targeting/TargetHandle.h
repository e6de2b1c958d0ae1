#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

/// A weak reference to a target, which is a component but is known only by its interface.
template <class T>
struct TargetHandle {
    TargetHandle() = default;
    TargetHandle(T* pointer) : target(pointer), component(dynamic_cast<const Tracked*>(pointer)) {}

    T* Get() const { return component ? target : nullptr; }

    T* target = nullptr;
    Handle<const Tracked> component;
};

}  // namespace game
