#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

/// Damages the player's character once a second while hunger or thirst is at its maximum.
class ConsumableSystem : public RateSystem<CharacterModel> {
 public:
    explicit ConsumableSystem(int consumableDamage)
        : RateSystem("consumable", 1), _consumableDamage(consumableDamage) {}

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override;

    int _consumableDamage;
};

}  // namespace game
