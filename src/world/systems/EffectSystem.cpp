#include "world/systems/EffectSystem.h"

#include "rules/effects/Effects.h"

namespace game {

void EffectSystem::UpdateItem(CharacterModel& character, double deltaTime) {
    Effects& effects = character.Effects();
    _stopedEffects.clear();
    // An effect may add or remove others. After a lethal one, a healing effect must not revive the corpse.
    for (size_t i = 0; i < effects.EffectsData().size() && !character.IsDead(); ++i) {
        IEffect& effect = *effects.EffectsData()[i];
        effect.Update(deltaTime);
        if (effect.IsOver()) _stopedEffects.push_back(&effect);
    }
    for (const Handle<IEffect>& effect : _stopedEffects) {
        if (effect) effects.Remove(*effect);
    }
}

}  // namespace game
