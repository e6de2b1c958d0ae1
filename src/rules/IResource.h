#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

#include <memory>
#include <string>

namespace game {

/// A named number that an entity holds and saves: a currency, a counter, a stat such as health. Rules read
/// and write it by its id. It is owned by its collection and lives as long as the entity.
class IResource : public Tracked, public IIdentified, public ITyped, public ILiveModel {
 public:
    using Creation = std::unique_ptr<IResource>(const std::string& id, const NodePtr& design,
                                                const NodePtr& save);

    /// A clock-driven kind updates itself first, which may raise the events.
    virtual double Amount() = 0;
    virtual void SetAmount(double value) = 0;

    /// Raised after AmountChanged, and after a kind's own events.
    Event<IResource&> Changed;
    /// With the old and the new amount.
    Event<IResource&, double, double> AmountChanged;
};

}  // namespace game
