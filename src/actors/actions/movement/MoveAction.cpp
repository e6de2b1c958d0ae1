/*
 * Turns the joystick's share into units per second: 0.5 gives half the full speed.
 */
#include "actors/actions/movement/MoveAction.h"

#include "actors/actions/movement/Steering.h"

namespace game {

float MoveAction::GetSpeed(const CharacterModel& character) const {
    return _normalizedSpeed * FullSpeed(character);
}

}  // namespace game
