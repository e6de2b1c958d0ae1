#pragma once

#include "design/Description.h"
#include "platform/base/Event.h"
#include "rules/IEffect.h"

#include <vector>

namespace game {

/// A character's active status effects, its property "effects", in start order. (`IEffects`)
class Effects : public IModel, public ILiveModel {
 public:
    /// Loads the saved effects without calling `Start`. Throws for one that the design data no longer has.
    Effects(IEntity& entity, const Descriptions<IEffectDescription>& descriptions, const NodePtr& save);

    /// Starts the effect.
    void Add(Owned<IEffect> effect);
    /// Stops the effect, which must be in the list.
    void Remove(IEffect& effect);

    /// An effect may add another one while it is updated: iterate by index.
    const std::vector<Owned<IEffect>>& EffectsData() const { return _effects; }
    /// {"effects": [{"id", "effect": the save node of the effect}]}
    const LiveNode& Node() const override { return _node; }

    Event<Effects&> Changed;

 private:
    void Append(Owned<IEffect> effect);

    std::vector<Owned<IEffect>> _effects;
    ListPtr _saved = JsonList::Make();  // parallel to _effects
    LiveNode _node{1};
};

}  // namespace game
