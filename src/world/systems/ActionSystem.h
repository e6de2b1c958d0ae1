#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

/// Updates the head of each character's action queue.
class ActionSystem : public System<CharacterModel> {
 public:
    ActionSystem() : System("action") {}

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override {
        character.Actions().Peek().Update(deltaTime);
    }
};

}  // namespace game
