/*
 * Keeps an entity's effects and their saved list in step, with matching entries at the same index.
 * Loading and adding share Append, but only adding starts the effect and raises Changed. Removal
 * stops the effect, drops it from both lists and then raises Changed.
 */
#include "rules/effects/Effects.h"

#include <algorithm>

namespace game {

Effects::Effects(IEntity& entity, const Descriptions<IEffectDescription>& descriptions, const NodePtr& save) {
    _node.Set("effects", _saved);
    for (const NodePtr& node : RawNodeExtension::GetNodeList(save, "effects")) {
        const IEffectDescription& description = descriptions[RawNodeExtension::GetString(node, "id", "")];
        Append(FactoryManager::Factory().Build<IEffect>(description.Type(), entity, description,
                                                        RawNodeExtension::TryGetNode(node, "effect")));
    }
}

void Effects::Add(Owned<IEffect> effect) {
    // Taken before the move, after which the parameter no longer owns the effect.
    IEffect& added = *effect;
    Append(std::move(effect));
    added.Start();
    Changed.Raise(*this);
}

void Effects::Remove(IEffect& effect) {
    effect.Stop();
    const auto place =
        std::ranges::find_if(_effects, [&](const Owned<IEffect>& it) { return it.get() == &effect; });
    if (place == _effects.end()) throw std::invalid_argument("removed an effect that is not there");
    // The index must be computed before erase invalidates the iterator.
    _saved->RemoveAt(place - _effects.begin());
    _effects.erase(place);
    Changed.Raise(*this);
}

void Effects::Append(Owned<IEffect> effect) {
    LiveNode entry(2);
    entry.Set("id", effect->Description().Id());
    entry.Embed("effect", *effect);
    _saved->Add(entry);
    _effects.push_back(std::move(effect));
}

}  // namespace game
