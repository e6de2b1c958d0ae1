/*
 * Carries out what the use button does at a base's chests, workbenches, collections and walls. The
 * first three turn the character and open a dialog on the model behind the target, which Target
 * casts to the expected controller class; a wrong class throws. A wall instead gets a siege
 * action, made from a tool that FindTool picks out of the character's cells, and each use decides
 * anew whether a held button may repeat.
 */
#include "hud/use/StructureUseBehaviors.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "battle/BattleController.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/GradeableBuilding.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "builder/model/workbench/IWorkbench.h"
#include "builder/scene/structures/BuildingStructureControllers.h"
#include "builder/scene/structures/CollectionStructureControllers.h"
#include "builder/scene/structures/FurnitureStructureControllers.h"
#include "builder/scene/structures/WorkbenchStructureController.h"
#include "design/References.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/Inventory.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/model/actions/SiegeAction.h"
#include "platform/base/MergeEnumerable.h"
#include "ui/TextHelper.h"

#include <algorithm>
#include <memory>

namespace game {

void UseChestBehavior::Action() {
    auto& structure = Target<FurnitureStructureController>();
    FaceTarget();
    const auto& chest = dynamic_cast<ContainerFurnitureBuilding&>(*structure.FurnitureBuilding());
    // Both tables need an entry under the building's own id: one gives the sprite and sound, the
    // other the name.
    const StructureView& view = _manager.References().FurnitureViews()[chest.Id()];
    const InventoryStackView& item = _manager.References().InventoryStackViews()[chest.Id()];
    // The cast gives null for a container of another class, and the dialog gets the entry either
    // way.
    OpenLoot(chest.Inventories(), view.LootTitleSprite(), TextHelper::Translate(item.Name()),
             view.AnalyticsTag(),
             {{"builder_chest_controller", dynamic_cast<BuilderChestController*>(&structure)}});
    PlaySound(view.LootSound());
}

void UseWorkbenchBehavior::Action() {
    FaceTarget();
    OpenDialog("conversion",
               {{"workbench", &Target<WorkbenchStructureController>().WorkbenchFurniture()->Workbench()}});
}

void UseCollectionBehavior::Action() {
    auto& structure = Target<CollectionStructureController>();
    FaceTarget();
    if (!structure.CollectionFurniture()->Collection().IsCompleted()) return OpenCollection(structure);
    // Among finished collections just this one radio building answers, with a message; for others
    // the cast or the id test ends the use.
    auto* radio = dynamic_cast<RadioStructureController*>(&structure);
    if (radio && radio->Building()->Id() == "buildingsite_radiotable") radio->ShowCompleteMessage();
}

void UseCollectionBehavior::OpenCollection(CollectionStructureController& structure) {
    BuildingCollection& collection = structure.CollectionFurniture()->Collection();
    const CollectionView& view = _manager.References().CollectionViews()[collection.Description().Id()];
    OpenDialog(view.DialogID(), {{"collection", &collection}, {"collection_controller", &structure}});
}

void UseDinoIncubatorCollectionBehavior::Action() {
    FaceTarget();
    OpenCollection(Target<CollectionStructureController>());
}

UseWallBehavior::UseWallBehavior(GameManager& manager, BattleController& battleController,
                                 CharacterModel& characterModel)
    : UseBehaviorBase(manager, battleController, characterModel) {
    // A held button repeats from the start; Action then sets this anew on each use.
    IsSinglTap = false;
}

void UseWallBehavior::Action() {
    GradeableBuilding& wall = *Target<WallStructureController>().GradeableBuilding();
    const GradeDescription& grade = wall.CurrentGradeDescription();
    IInventoryCell* cell = FindTool(grade);
    // Set before the early returns, so a held button stops after one complaint or dialog instead
    // of repeating it.
    IsSinglTap = cell == nullptr;
    if (!cell) {
        // There are two reasons for having no cell. Either the character carries none of the
        // grade's tools, and the first one listed is named, or the list is empty and no tool could
        // match.
        if (!grade.DestructTools().empty()) return ComplainOfMissingTool(grade.DestructTools().front().first);
        return _manager.ModelView.DialogsModel.OverlayDialogs()->BreakWallsDialog->Show();
    }
    FaceTarget();
    // The matching stack must be one with durability, or this reference cast throws.
    auto& stack = dynamic_cast<DurabilityInventoryStack&>(*cell->Stack());
    auto tool = std::make_unique<TagTool>(_manager.References().Tools()[stack.Id()], stack);
    Enqueue(MakeOwned<SiegeAction>(_characterModel, wall, std::move(tool), *cell));
}

IInventoryCell* UseWallBehavior::FindTool(const GradeDescription& grade) const {
    // The order of the cells decides, not that of the tool list: if the grade lists an axe before
    // a hammer, an equipped hammer still wins over an axe in the bag.
    for (const auto& part : MergeEnumerable(_characterModel.Equip().InventoryParts(),
                                            _characterModel.Inventories().InventoryParts())) {
        for (const auto& cell : part->Cells()) {
            const auto isInCell = [&](const auto& tool) { return tool.first == cell->Stack()->Id(); };
            // An empty cell is ruled out first, so its stack is not asked for an id. The caller
            // only borrows the pointer; the inventory part keeps the cell.
            if (!cell->IsEmpty() && std::ranges::any_of(grade.DestructTools(), isInCell)) return cell.get();
        }
    }
    return nullptr;
}

}  // namespace game
