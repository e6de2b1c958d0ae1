#pragma once

#include "platform/base/Event.h"

#include <memory>

namespace platform {

/// Event subscriptions that end together, for a view that is disposed before it is freed. `Clear` does not
/// touch the events, so they may be gone by then. Unlike `Event::Remove` it also stops a raise in progress.
///
///     _subscriptions.Add<&HealthBar::Refresh>(health.Changed, this);
class Subscriptions {
 public:
    /// The method takes the event's arguments, or none.
    template <auto Method, class Owner, class... Args>
    void Add(Event<Args...>& event, Owner* owner) {
        if (!_token) _token = std::make_unique<Token>();
        const auto call = [](Owner* self, [[maybe_unused]] Args&... args) {
            if constexpr (std::is_invocable_v<decltype(Method), Owner*>) {
                (self->*Method)();
            } else {
                (self->*Method)(args...);
            }
        };
        event.Add(_token.get(), Handler<Owner, Args...>{owner, call});
    }

    void Clear() { _token.reset(); }

 private:
    struct Token : Tracked {};
    /// A named type, so that the log line of a failing handler shows its owner.
    template <class Owner, class... Args>
    struct Handler {
        void operator()(Args&... args) const { call(owner, args...); }

        Owner* owner;
        void (*call)(Owner*, Args&...);
    };

    std::unique_ptr<Token> _token;
};

}  // namespace platform
