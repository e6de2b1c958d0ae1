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

/// What stays the same when an object gets another parent.
enum class Keep { WorldTransform, LocalTransform };

/// Base of everything that lives on a scene object and acts in its name. The object owns it; the world calls
/// it. Only the callbacks that a class replaces cost anything.
///
/// Order of a life: constructed, Read (when it comes from a template), OnCreate, OnEnable, OnStart, then the
/// frame callbacks while it is enabled and its object is active; OnDisable and OnDestroy end it.
class Component : public Tracked {
 public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component() = default;

    /// Takes the values that a template file gives to this component.
    virtual void Read(Fields& fields);

    virtual void OnCreate() {}     ///< Inside the call that makes the object; everything it refers to exists.
    virtual void OnEnable() {}     ///< Enabled and active, now both true.
    virtual void OnStart() {}      ///< Once, before its first frame.
    virtual void OnFixedStep() {}  ///< Every 0.02 s of game time, before physics.
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  ///< After animation: for what follows others.
    virtual void OnDisable() {}    ///< Also inside the destroy call.
    virtual void OnDestroy() {}    ///< At the end of the frame, right before its memory goes.
    virtual void OnMoved() {}  ///< The world placement of its object is no longer what it was when last read.
    virtual void OnPlaced() {}           ///< Its object got other local values.
    virtual void OnTreeChanged(Keep) {}  ///< Its object got another parent or another child index.
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}

    /// Components with a lower number get their frame callbacks first; equal ones in order of creation. Among
    /// those that a template makes, a lower number is also created first.
    static constexpr int FrameOrder = 0;

    SceneObject* Object() const { return _object; }
    World& GetWorld() const;
    const FrameTime& Time() const;

    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Enabled on an object that is active in the hierarchy.
    bool IsRunning() const { return _running; }

    /// Runs the first piece of the routine at once, the others frame by frame. It ends with the object, or
    /// when the object is switched off. On an inactive object nothing runs.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// Takes this component off its object; its memory goes at the end of the frame.
    void Destroy();

 private:
    friend struct Routine::promise_type;
    friend class SceneObject;
    friend class Template;
    friend class World;
    template <class T>
    friend struct Remains;

    /// Calls one of the callbacks. An error in it ends that call only.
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

/// Which callbacks a class replaces, found when it is compiled.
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

/// The object that stands in for one that is freed; inactive, without a world.
SceneObject* InertObject();

/// Calls through an outlived handle to a component land on an inert one of its class.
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
