#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

/// A weak reference to a target, which is a component but is known only by its interface.
template <class T>
class TargetHandle {
 public:
    TargetHandle() = default;
    TargetHandle(T* target) : _target(target), _component(dynamic_cast<const Tracked*>(target)) {}

    T* Get() const { return _component ? _target : nullptr; }

 private:
    T* _target = nullptr;
    Handle<const Tracked> _component;
};

}  // namespace game
