#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

class IEffect;

/// Lets the effects on characters act, and takes them off when they are over.
class EffectSystem : public System<CharacterModel> {
 public:
    EffectSystem() : System("effect") {}

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override;

    std::vector<Handle<IEffect>> _stopedEffects;  // of one character, kept for its memory
};

}  // namespace game
