#pragma once

#include "platform/base/Life.h"

#include <exception>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace platform {

/// Logs an exception thrown by a callback, with where it was caught.
void LogCaught(const char* place, const std::exception* error);
/// The same for an event handler, identified by its owner's type or its lambda.
void LogCaught(const std::type_info& handler, const std::exception* error);

/// Runs `call`, logging any exception instead of propagating it. Returns false if it threw.
template <class Call>
bool Guarded(const char* place, Call&& call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        LogCaught(place, &error);
    } catch (...) {
        LogCaught(place, nullptr);
    }
    return false;
}

/// A list of handlers, called in the order in which they were added.
///
/// A raise works on the handlers present at its start: one that is removed meanwhile still runs, one that is
/// added does not. Handlers may add, remove, raise again and drop their own owner. A handler whose owner has
/// been freed is never called and vanishes by itself. The same handler added twice runs twice; removing takes
/// away the one added last.
///
///     health.Changed.Add<&HealthBar::OnHealthChanged>(this);
///     health.Changed.Remove<&HealthBar::OnHealthChanged>(this);
///
/// `Add(owner, function)` takes a function object instead; the number it returns removes it again.
template <class... Args>
class Event {
 public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    template <auto Method, class Owner>
    void Add(Owner* owner) {
        Insert({owner, &CallMethod<Method, Owner>, owner->GetLife(), nullptr, &typeid(Owner), 0});
    }

    template <auto Method, class Owner>
    void Remove(Owner* owner) {
        RemoveLast(
            [&](const Handler& it) { return it.target == owner && it.call == &CallMethod<Method, Owner>; });
    }

    template <class Function>
    int Add(const Tracked* owner, Function function) {
        auto held = std::make_shared<Function>(std::move(function));
        void* target = held.get();
        Insert({target, &CallFunction<Function>, owner->GetLife(), std::move(held), &typeid(Function),
                ++_lastNumber});
        return _lastNumber;
    }

    void Remove(int number) {
        RemoveLast([&](const Handler& it) { return it.number == number && number != 0; });
    }

    void Clear() { _handlers = nullptr; }

    bool HasHandlers() const {
        if (_handlers) {
            for (const Handler& it : _handlers->list) {
                if (!it.life->freed) return true;
            }
        }
        return false;
    }

    void Raise(Args... args) const {
        if (!_handlers) return;
        const Pin pinned(_handlers);  // copy-on-write; the event itself may be freed meanwhile
        for (const Handler& it : pinned->list) {
            if (it.life->freed) continue;
            try {
                it.call(it.target, args...);
            } catch (const std::exception& error) {
                LogCaught(*it.type, &error);
            } catch (...) {
                LogCaught(*it.type, nullptr);
            }
        }
    }

 private:
    struct Handler {
        void* target;
        void (*call)(void*, Args&...);
        LifeRef life;
        std::shared_ptr<void> held;
        const std::type_info* type;
        int number;
    };

    struct Handlers {
        std::vector<Handler> list;
        int uses = 0;
    };

    /// Non-atomic reference count: a shared_ptr would cost two atomic operations per raise.
    class Pin {
     public:
        Pin() = default;
        Pin(std::nullptr_t) {}
        explicit Pin(Handlers* handlers) : _handlers(handlers) { ++_handlers->uses; }
        Pin(const Pin& other) : _handlers(other._handlers) {
            if (_handlers) ++_handlers->uses;
        }
        Pin& operator=(Pin other) noexcept {
            std::swap(_handlers, other._handlers);
            return *this;
        }
        ~Pin() {
            if (_handlers && --_handlers->uses == 0) delete _handlers;
        }
        Handlers* operator->() const { return _handlers; }
        explicit operator bool() const { return _handlers != nullptr; }

     private:
        Handlers* _handlers = nullptr;
    };

    template <auto Method, class Owner>
    static void CallMethod(void* target, Args&... args) {
        (static_cast<Owner*>(target)->*Method)(args...);
    }

    template <class Function>
    static void CallFunction(void* target, Args&... args) {
        (*static_cast<Function*>(target))(args...);
    }

    /// Copies the list if a raise is iterating over it, and drops handlers of freed owners.
    std::vector<Handler>& MutableList() {
        if (!_handlers) {
            _handlers = Pin(new Handlers);
        } else if (_handlers->uses > 1) {
            auto* copy = new Handlers;
            copy->list = _handlers->list;
            _handlers = Pin(copy);
        }
        std::erase_if(_handlers->list, [](const Handler& it) { return it.life->freed; });
        return _handlers->list;
    }

    void Insert(Handler handler) { MutableList().push_back(std::move(handler)); }

    template <class Matches>
    void RemoveLast(Matches matches) {
        if (!_handlers) return;
        std::vector<Handler>& list = MutableList();
        for (auto it = list.rbegin(); it != list.rend(); ++it) {
            if (matches(*it)) {
                list.erase(std::next(it).base());
                return;
            }
        }
    }

    Pin _handlers;
    int _lastNumber = 0;
};

}  // namespace platform
