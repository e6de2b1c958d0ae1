/*
 * Registers TouchController, so that it is known among the component types.
 */
#include "battle/input/RegisterBattleInput.h"

#include "battle/input/TouchController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBattleInput(ComponentTypes& types) { types.Add<TouchController>(); }

}  // namespace game
