/*
 * Hands each character's behaviour the player and the location it works with.
 */
#include "world/systems/AiSystem.h"

#include "actors/ai/IBehaviour.h"
#include "design/GameContext.h"

namespace game {

AiSystem::AiSystem(Player& player, LocationModel& location)
    : RateSystem("ai", 10), _player(player), _location(location) {}

void AiSystem::Update(double deltaTime) {
    // Set before the base update, so that behaviours run in this call see this frame's time.
    GameContext::Current().SetFrameTime(static_cast<float>(deltaTime));
    RateSystem::Update(deltaTime);
}

void AiSystem::UpdateItem(CharacterModel& character, double deltaTime) {
    character.Behaviour()->Update(deltaTime, _player, _location, character);
}

}  // namespace game
