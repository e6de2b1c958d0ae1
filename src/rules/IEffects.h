#pragma once

#include "platform/base/Event.h"
#include "rules/IEffect.h"

#include <vector>

namespace game {

/// A character's active status effects, its property "effects", in start order.
class IEffects : public IModel, public ISerializableNode {
 public:
    /// Starts the effect.
    virtual void Add(Owned<IEffect> effect) = 0;
    /// Stops the effect, which must be in the list.
    virtual void Remove(IEffect& effect) = 0;

    /// An effect may add another one while it is updated: iterate by index.
    virtual const std::vector<Owned<IEffect>>& EffectsData() const = 0;

    Event<IEffects&> Changed;
};

}  // namespace game
