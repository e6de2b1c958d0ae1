#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IAmount;
class IEntity;

/// Tells when an amount of the design data changes for an entity, so that nobody has to ask again and again.
/// Built under the type of the amount; only amounts that can be watched have one.
///
///     auto observer = FactoryManager::Factory().Build<IAmountObserver>(amount.Type(), player, amount);
class IAmountObserver : public Tracked {
 public:
    using Creation = Owned<IAmountObserver>(const IEntity& entity, const IAmount& amount);

    virtual ~IAmountObserver() = default;
    // Nothing is told before Attach and after Detach; Get always works.
    virtual void Attach() = 0;
    virtual void Detach() = 0;
    virtual double Get() const = 0;

    /// With the new value.
    Event<IAmountObserver&, double> Changed;
};

}  // namespace game
