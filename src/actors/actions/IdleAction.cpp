/*
 * Holds the character's speed at zero on each update and never completes by itself.
 */
#include "actors/actions/IdleAction.h"

#include "actors/CharacterModel.h"

namespace game {

void IdleAction::Update(double) { Character().ChangeSpeed(0); }

}  // namespace game
