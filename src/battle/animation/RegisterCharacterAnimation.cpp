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
    types.Add<BowContainer>("BowContainer");
    types.Add<BowEquipmentController>("BowEquipmentController");
    types.Add<CharacterAnimatorController>("CharacterAnimatorController");
    types.Add<CharacterCostume>("CharacterCostume");
    types.Add<CharacterDeathAnimatorController>("CharacterDeathAnimatorController");
    types.Add<CharacterGenerationController>("CharacterGenerationController");
    types.Add<EquipmentController>("EquipmentController");
    types.Add<MinigunContainer>("MinigunContainer");
    types.Add<MinigunEquipmentController>("MinigunEquipmentController");
    types.Add<MinigunFxController>("MinigunFxController");
    types.Add<OverheatFxController>("OverheatFxController");
    types.Add<RotorRotationFxController>("RotorRotationFxController");
    types.Add<ThrownShell>("ThrownShell");
    types.Add<ToolContainer>("ToolContainer");
    types.Add<WeaponContainer>("WeaponContainer");

    types.Add<CharacterAnimatorControllerTest>("CharacterAnimatorControllerTest");
    types.Add<CharacterRagdollLayerChangerTest>("CharacterRagdollLayerChangerTest");
    types.Add<CutRagdollSetup>("CutRagdollSetup");
}

}  // namespace game
