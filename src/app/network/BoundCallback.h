#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

#include <utility>

namespace game {

/// Wraps an asynchronous callback so that it is dropped once `owner` is gone.
template <class Function>
auto WhileAlive(const Tracked& owner, Function function) {
    return [life = owner.GetLife(), function = std::move(function)](auto&&... arguments) {
        if (!life->gone) function(std::forward<decltype(arguments)>(arguments)...);
    };
}

/// The lifetime of a manager's requests. Renewing it drops the callbacks of all that are still in flight.
class CallbackScope {
 public:
    void Renew() { _token = std::make_unique<Token>(); }

    template <class Function>
    auto Bind(Function function) const {
        return WhileAlive(*_token, std::move(function));
    }

 private:
    struct Token : Tracked {};
    std::unique_ptr<Token> _token = std::make_unique<Token>();
};

}  // namespace game
