#pragma once

#include "design/Description.h"
#include "rules/IEffects.h"

namespace game {

class Effects : public IEffects {
 public:
    /// Loads the saved effects without calling `Start`. Throws for one that the design data no longer has.
    Effects(IEntity& entity, const Descriptions<IEffectDescription>& descriptions, const NodePtr& save);

    void Add(Owned<IEffect> effect) override;
    void Remove(IEffect& effect) override;
    const std::vector<Owned<IEffect>>& EffectsData() const override { return _effects; }
    /// {"effects": [{"id", "effect": the save node of the effect}]}
    NodePtr Serialize() const override { return _node; }

 private:
    void Append(Owned<IEffect> effect);

    std::vector<Owned<IEffect>> _effects;
    ListPtr _saved = JsonList::Make();  // parallel to _effects
    NodePtr _node = JsonNode::Make(1);
};

}  // namespace game
