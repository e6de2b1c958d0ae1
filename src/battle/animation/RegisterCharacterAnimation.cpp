/*
 * Adds the component types of character animation to the table it is given, first those of
 * characters, equipment and effects, then the designers' keyboard tools.
 */
#include "battle/animation/RegisterCharacterAnimation.h"

#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/CharacterAuthoring.h"
#include "battle/animation/CharacterGenerationController.h"
#include "battle/animation/equipment/BowEquipmentController.h"
#include "battle/animation/equipment/MinigunEquipmentController.h"
#include "battle/animation/equipment/ThrownShell.h"
#include "battle/animation/equipment/WeaponFxControllers.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterCharacterAnimation(ComponentTypes& types) {
    types.Add<BowContainer, BowEquipmentController, CharacterAnimatorController, CharacterCostume,
              CharacterDeathAnimatorController, CharacterGenerationController, EquipmentController,
              MinigunContainer, MinigunEquipmentController, MinigunFxController, OverheatFxController,
              RotorRotationFxController, ThrownShell, ToolContainer, WeaponContainer>();

    // CharacterAuthoringTool, the base of two of these, is left out because it only serves to be
    // derived from.
    types.Add<CharacterAnimatorControllerTest, CharacterRagdollLayerChangerTest, CutRagdollSetup>();
}

}  // namespace game
