#include "world/systems/EffectSystem.h"

#include "rules/IEffects.h"

namespace game {

void EffectSystem::UpdateItem(IEntity& character, double deltaTime) {
    IEffects& effects = *character.Get<IEffects>("effects");
    _stopedEffects.clear();
    for (size_t i = 0; i < effects.EffectsData().size(); ++i) {  // an effect may begin or end others
        IEffect& effect = *effects.EffectsData()[i];
        effect.Update(deltaTime);
        if (effect.IsOver()) _stopedEffects.push_back(&effect);
    }
    for (const Handle<IEffect>& effect : _stopedEffects) {
        if (effect) effects.Remove(*effect);
    }
}

}  // namespace game
