#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <utility>

namespace platform {

/// Control block of weak handles. `gone`: released or destroyed, handles test false. `freed`: the memory is
/// gone too, and its event handlers must not run.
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

/// Base of objects that can be the target of a weak Handle or own event handlers: models, components, scene
/// objects. The control block is allocated on first use.
class Tracked {
 public:
    const LifeRef& GetLife() const {
        if (!_life) _life = LifeRef(new Life);
        return _life;
    }
    /// True once the object was dropped or destroyed, though its memory may live to the end of the frame.
    bool IsGone() const { return _life && _life->gone; }
    /// Called by the owner when it releases the object.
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

/// What dereferencing a dangling Handle yields. By default it throws. Scene objects and components return a
/// null object instead (Component.h), so that callers need not know the teardown order of a scene.
template <class T>
struct Remains {
    [[noreturn]] static T* Get() { throw std::logic_error("used a handle to an object that is gone"); }
};

/// Weak reference to a Tracked object: test it before use.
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
    /// Throws for a null handle. An object that is gone but not yet freed is still returned, so that code
    /// running in it can finish.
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
