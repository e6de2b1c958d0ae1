#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IAmount;
class IEntity;

/// Raises an event when a design amount changes for an entity, so that views need not poll. Registered under
/// the amount's type; not every amount has one.
///
///     auto observer = FactoryManager::Factory().Build<IAmountObserver>(amount.Type(), player, amount);
class IAmountObserver : public Tracked {
 public:
    using Creation = Owned<IAmountObserver>(const IEntity& entity, const IAmount& amount);

    virtual ~IAmountObserver() = default;
    // Raises nothing before Attach or after Detach; Get always works.
    virtual void Attach() = 0;
    virtual void Detach() = 0;
    virtual double Get() const = 0;

    /// With the new value.
    Event<IAmountObserver&, double> Changed;
};

}  // namespace game
