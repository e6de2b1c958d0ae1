#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

class IEffect;

/// Updates the status effects of characters and removes those that are over.
class EffectSystem : public System<CharacterModel> {
 public:
    EffectSystem() : System("effect") {}

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override;

    std::vector<Handle<IEffect>> _stopedEffects;  // stopped effects; reused to avoid allocations
};

}  // namespace game
