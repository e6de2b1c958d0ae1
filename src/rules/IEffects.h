#pragma once

#include "platform/base/Event.h"
#include "rules/IEffect.h"

#include <vector>

namespace game {

/// The effects that act on a character, its "effects", in the order in which they began.
class IEffects : public IModel, public ISerializableNode {
 public:
    /// Starts the effect.
    virtual void Add(Owned<IEffect> effect) = 0;
    /// Stops the effect, which must be one of these.
    virtual void Remove(IEffect& effect) = 0;

    /// An effect may add another one while it is updated: walk this by index.
    virtual const std::vector<Owned<IEffect>>& EffectsData() const = 0;

    Event<IEffects&> Changed;
};

}  // namespace game
