#pragma once

#include "platform/base/Life.h"
#include "platform/scene/Routine.h"

#include <cstdint>
#include <string>
#include <type_traits>

namespace platform {

class Collider;
class Fields;
class SceneObject;
class World;
struct FrameTime;

/// Which transform is preserved on reparenting.
enum class Keep { WorldTransform, LocalTransform };

/// Base of all behaviour on scene objects. The object owns it and the world calls it; only overridden
/// callbacks cost anything.
///
/// Lifecycle: constructor, Read (from a template), OnCreate, OnEnable, OnStart, then the frame callbacks
/// while it is enabled and its object is active; finally OnDisable and OnDestroy.
class Component : public Tracked {
 public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component() = default;

    /// Reads its fields from a template.
    virtual void Read(Fields& fields);

    virtual void OnCreate() {}     ///< During instantiation; references are resolved.
    virtual void OnEnable() {}     ///< It became enabled and active.
    virtual void OnStart() {}      ///< Once, before its first frame.
    virtual void OnFixedStep() {}  ///< Every 0.02 s of game time, before physics.
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}        ///< After animation.
    virtual void OnDisable() {}          ///< Also on destruction.
    virtual void OnDestroy() {}          ///< At the end of the frame, before it is freed.
    virtual void OnMoved() {}            ///< The world transform changed since it was last read.
    virtual void OnPlaced() {}           ///< The local transform was set.
    virtual void OnTreeChanged(Keep) {}  ///< The parent or sibling index changed.
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}

    /// Execution order: lower numbers get their frame callbacks first, ties in order of creation. A template
    /// also creates its components in this order.
    static constexpr int FrameOrder = 0;

    SceneObject* Object() const { return _object; }
    World& GetWorld() const;
    const FrameTime& Time() const;

    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Enabled on an object that is active in the hierarchy.
    bool IsRunning() const { return _running; }

    /// Runs the coroutine up to its first wait. It stops when the object is deactivated or destroyed; on an
    /// inactive object it does not start.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// Removes the component; it is freed at the end of the frame.
    void Destroy();

 private:
    friend struct Routine::promise_type;
    friend class SceneObject;
    friend class Template;
    friend class World;
    template <class T>
    friend struct Remains;

    /// Calls a callback and logs any exception.
    void Call(void (Component::*callback)(), const char* name);
    void LogCaught(const char* call, const std::exception* error) const;

    SceneObject* _object = nullptr;
    uint32_t _number = 0;  // in order of creation
    int _frameOrder = 0;
    uint16_t _callbacks = 0;
    bool _enabled = true;
    bool _created = false;
    bool _running = false;
    bool _hasRoutines = false;
};

/// Bit mask of the callbacks that a class overrides, computed at compile time.
enum Callback : uint16_t {
    CallStart = 1,
    CallFixedStep = 2,
    CallFrame = 4,
    CallLateFrame = 8,
    CallMoved = 16,
    CallPlaced = 32,
    CallTreeChanged = 64
};

template <class T>
constexpr uint16_t CallbacksOf() {
    using Own = void (Component::*)();
    return (std::is_same_v<decltype(&T::OnStart), Own> ? 0 : CallStart) |
           (std::is_same_v<decltype(&T::OnFixedStep), Own> ? 0 : CallFixedStep) |
           (std::is_same_v<decltype(&T::OnFrame), Own> ? 0 : CallFrame) |
           (std::is_same_v<decltype(&T::OnLateFrame), Own> ? 0 : CallLateFrame) |
           (std::is_same_v<decltype(&T::OnMoved), Own> ? 0 : CallMoved) |
           (std::is_same_v<decltype(&T::OnPlaced), Own> ? 0 : CallPlaced) |
           (std::is_same_v<decltype(&T::OnTreeChanged), void (Component::*)(Keep)> ? 0 : CallTreeChanged);
}

/// Null object that stands in for a freed scene object; always inactive.
SceneObject* InertObject();

/// A dangling handle to a component yields a null object of its class.
template <class T>
    requires std::is_base_of_v<Component, T>
struct Remains<T> {
    static T* Get() {
        if constexpr (std::is_default_constructible_v<T>) {
            static T* inert = [] {
                auto* made = new T;
                made->_object = InertObject();
                made->MarkGone();
                return made;
            }();
            return inert;
        } else {
            throw std::logic_error("used a handle to a component that is gone");
        }
    }
};

}  // namespace platform
