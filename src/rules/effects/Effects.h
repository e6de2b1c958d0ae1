#pragma once

#include "design/Description.h"
#include "rules/IEffects.h"

namespace game {

class Effects : public IEffects {
 public:
    /// Goes on with the saved effects without starting them again. One that the design data no longer has is
    /// an error.
    Effects(IEntity& entity, const Descriptions<IEffectDescription>& descriptions, const NodePtr& save);

    void Add(Owned<IEffect> effect) override;
    void Remove(IEffect& effect) override;
    const std::vector<Owned<IEffect>>& EffectsData() const override { return _effects; }
    /// {"effects": [{"id", "effect": the save node of the effect}]}
    NodePtr Serialize() const override { return _node; }

 private:
    void Append(Owned<IEffect> effect);

    std::vector<Owned<IEffect>> _effects;
    ListPtr _saved = JsonList::Make();  // one entry for each effect, at the same place
    NodePtr _node = JsonNode::Make(1);
};

}  // namespace game
