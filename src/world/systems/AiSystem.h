#pragma once

#include "actors/CharacterModel.h"
#include "world/System.h"

namespace game {

class LocationModel;
class Player;

/// Updates the behaviours of a location's non-player characters ten times a second, all in the same tick.
class AiSystem : public RateSystem<CharacterModel> {
 public:
    AiSystem(Player& player, LocationModel& location);
    void Update(double deltaTime) override;

 private:
    void UpdateItem(CharacterModel& character, double deltaTime) override;

    Player& _player;
    LocationModel& _location;
};

}  // namespace game
