#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IEntity;
class IPrice;

/// Observes whether the player can afford a price. Built and used like an IRequirementObserver.
class IPriceObserver : public Tracked {
 public:
    using Creation = Owned<IPriceObserver>(IEntity& player, const IPrice& price);
    virtual ~IPriceObserver() = default;

    /// Subscribes; raises nothing by itself.
    virtual void Attach() = 0;
    virtual void Detach() = 0;
    /// Whether the player can afford it now, attached or not.
    virtual bool Check() const = 0;

    // Raised when the price becomes affordable, and unaffordable.
    Event<IPriceObserver&> Completed;
    Event<IPriceObserver&> Incompleted;
};

/// The same as for a requirement.
void CheckObservable(const IPrice& price);

}  // namespace game
