/*
 * Adds the component classes of the builder scene to the registry that the caller passes in. It
 * creates no objects itself. The BuilderGrid classes are missing on purpose from both lists: they
 * are plain objects that the BuilderController owns, not components.
 */
#include "builder/scene/RegisterBuilder.h"

#include "builder/scene/BuilderController.h"
#include "builder/scene/BuilderRoof.h"
#include "builder/scene/structures/BuilderHatchController.h"
#include "builder/scene/structures/BuilderStructureContainer.h"
#include "builder/scene/structures/BuildingStructureControllers.h"
#include "builder/scene/structures/CollectionStructureControllers.h"
#include "builder/scene/structures/FurnitureStructureControllers.h"
#include "builder/scene/structures/StructureMotion.h"
#include "builder/scene/structures/WorkbenchProductionController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBuilder(ComponentTypes& types) {
    // The controller and the roof, then the container of a placed structure with the helpers that
    // it refers to, such as its rotator and hatch.
    types.Add<BuilderController, BuilderRoof, BuilderStructureContainer, BuilderCollider,
              BuilderRotationController, BuilderSelectorController, BuilderHatchController>();

    // The controllers of the structures themselves, kept in a separate call from the parts above.
    types.Add<BuildingStructureController, WallStructureController, FurnitureStructureController,
              BuilderChestController, CleanlinessStructureController, DecorationStructureController,
              SpawnPointStructureController, TrapStructureController, TrapDamageController,
              CollectionStructureController, DinoIncubatorCollectionStructureController,
              RadioStructureController, ReplaceCollectionStructureController,
              TransportCollectionStructureController, WorkbenchStructureController,
              FuelWorkbenchStructureController, WorkbenchProductionController>();
}

}  // namespace game
