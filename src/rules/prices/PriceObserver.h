/*
 * Gives observers a typed price, a check without arguments and helpers that raise the events. The
 * player and the price are held by reference, so both must outlive the observer.
 */
#pragma once

#include "rules/IPriceObserver.h"
#include "rules/IResource.h"
#include "rules/prices/Price.h"

namespace game {

/// Base of the observers of one kind of price.
template <class T>
class PriceObserver : public IPriceObserver {
 public:
    // The cast throws std::bad_cast when the price is not a T, so an observer registered under the
    // wrong name fails at construction.
    PriceObserver(IEntity& player, const IPrice& price)
        : _player(player), _price(dynamic_cast<const T&>(price)) {}
    bool Check() const override { return _price.Check(&_player, nullptr); }

 protected:
    void CallCompleted() { Completed.Raise(*this); }
    void CallIncompleted() { Incompleted.Raise(*this); }

    IEntity& _player;
    const T& _price;
};

}  // namespace game
