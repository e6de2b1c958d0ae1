#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <utility>

namespace platform {

/// What is left of an object for those who still point at it. `gone`: dropped or destroyed, handles are empty
/// from now on. `freed`: its memory is gone as well, no handler of it may run.
struct Life {
    uint32_t uses = 0;
    bool gone = false;
    bool freed = false;
};

/// A counted reference to a Life. Main thread only, like everything that is tracked.
class LifeRef {
 public:
    LifeRef() = default;
    explicit LifeRef(Life* life) : _life(life) { ++_life->uses; }
    LifeRef(const LifeRef& other) : _life(other._life) {
        if (_life) ++_life->uses;
    }
    LifeRef(LifeRef&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
    LifeRef& operator=(LifeRef other) noexcept {
        std::swap(_life, other._life);
        return *this;
    }
    ~LifeRef() {
        if (_life && --_life->uses == 0) delete _life;
    }

    Life* operator->() const { return _life; }
    explicit operator bool() const { return _life != nullptr; }

 private:
    Life* _life = nullptr;
};

/// Base of everything that may vanish while others point at it or while it handles events: models,
/// components, scene objects. Costs one pointer until somebody asks for its life.
class Tracked {
 public:
    const LifeRef& GetLife() const {
        if (!_life) _life = LifeRef(new Life);
        return _life;
    }
    /// True once the object was dropped or destroyed, though its memory may live to the end of the frame.
    bool IsGone() const { return _life && _life->gone; }
    /// Called by whoever owns the object at the moment it lets go of it.
    void MarkGone() const { GetLife()->gone = true; }

 protected:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    ~Tracked() {
        if (_life) _life->gone = _life->freed = true;
    }

 private:
    mutable LifeRef _life;
};

/// What a call through an outlived handle lands on once the memory is freed. Models have none: using one is a
/// mistake that ends the callback. Scene objects and components have an inert stand-in (Component.h), since
/// scenes are torn down in an order that no caller should have to know.
template <class T>
struct Remains {
    [[noreturn]] static T* Get() { throw std::logic_error("used a handle to an object that is gone"); }
};

/// Points sideways at something that somebody else owns and that may vanish: test it before use.
template <class T>
class Handle {
 public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Handle(U* target) : _target(target) {
        if (target) _life = target->GetLife();
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Handle(const Handle<U>& other) : _target(other._target), _life(other._life) {}

    T* Get() const { return _target && !_life->gone ? _target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    /// A handle that was never filled is a mistake of the caller and ends the callback. An object that is
    /// gone but not yet freed still answers, so that code which is running in it finishes.
    T* operator->() const {
        if (!_target) throw std::logic_error("used an empty handle");
        return _life->freed ? Remains<T>::Get() : _target;
    }
    T& operator*() const { return *operator->(); }

    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Handle& a, const T* b) { return a.Get() == b; }

 private:
    template <class U>
    friend class Handle;

    T* _target = nullptr;
    LifeRef _life;
};

}  // namespace platform
