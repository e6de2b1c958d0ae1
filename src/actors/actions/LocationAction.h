#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"

namespace game {

/// Something that happens in a location without a character doing it: a flying arrow.
class LocationActionBase : public Tracked {
 public:
    virtual ~LocationActionBase() = default;

    /// Its handler removes the action from the system.
    Event<LocationActionBase&> OnComplete;

    virtual void Init() = 0;
    virtual void Update(double deltaTime) = 0;
    virtual void Dispose() = 0;

 protected:
    void Complete() { OnComplete.Raise(*this); }
};

}  // namespace game
