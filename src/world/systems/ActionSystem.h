#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

/// Lets characters do what they are about to do.
class ActionSystem : public System<CharacterModel> {
 public:
    ActionSystem() : System("action") {}

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override {
        character.Actions().Peek().Update(deltaTime);
    }
};

}  // namespace game
