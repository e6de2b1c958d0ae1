/*
 * Checks that the buildings drawn in the scene agree with the buildings held by the model, and
 * offers that check to scripts. The model's lists of foundations, walls and furniture drive the
 * search: each building's coordinates are converted to a grid cell, and the structure found there
 * is compared with the building. The findings are collected as text lines, and the command turns
 * the first of them into an exception.
 */
#include "game/scripting/BuilderCommands.h"

#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "location/model/LocationModel.h"
#include "platform/app/Script.h"
#include "platform/app/ScriptRunner.h"
#include "platform/scene/World.h"

namespace game {
namespace {

/// Empty when they agree.
std::string_view Compare(const BuilderGrid& grid, BuilderCellCoords cell, const Building& model) {
    // The tests run from the coarsest difference to the finest and stop at the first one, so each
    // building yields at most one problem. The null test must stay first, because the later ones
    // read the structure.
    const BuilderStructureControllerBase* structure = grid.GetBuilderStructure(cell);
    if (!structure) return "is missing from the scene";
    // Compared by address: the structure must hold this very model object, so an equal copy counts
    // as another building.
    if (structure->Building() != &model) return "shows another building";
    if (structure->GetCurrentStructureView() != &structure->StructureView()) return "shows another grade";
    if (structure->Object()->Position() != grid.GetGridCellPosition(cell)) return "stands elsewhere";
    // Rotation is compared just for models that implement IFurnitureBuilding. For others the cast
    // gives null and the check passes.
    const auto* piece = dynamic_cast<const IFurnitureBuilding*>(&model);
    return piece && piece->Rotation() != structure->Container->RotationIndex ? "has another rotation" : "";
}

}  // namespace

std::vector<std::string> FindBaseMismatches(const BuilderController& builder) {
    std::vector<std::string> mismatches;
    // The conversion to scene cells is a parameter because walls use a different one from
    // foundations and furniture.
    const auto check = [&](StructureType type, const auto& buildings, auto toScene) {
        const BuilderGrid& grid = builder.Grid(type);
        for (const Building* it : buildings) {
            const std::string_view problem = Compare(grid, toScene(it->X(), it->Y()), *it);
            if (problem.empty()) continue;
            mismatches.push_back(it->Id() + " at " + std::to_string(it->X()) + ", " +
                                 std::to_string(it->Y()) + " " + std::string(problem));
        }
        // The loop above starts from the model, so it cannot meet a structure without a building.
        // The count reveals it: 5 cells for 4 buildings add one line, and 7 cells for 4 buildings
        // add one as well.
        if (grid.Cells().size() > buildings.size())
            mismatches.push_back("the scene shows a building that the model lacks");
    };
    const BuilderModel& base = builder.Location().BuilderModel();
    check(StructureType::Foundation, base.Foundaments().Values(), BuilderController::GetViewCoords);
    check(StructureType::Wall, base.Walls().Values(), BuilderController::GetWallViewCoords);
    check(StructureType::Furniture, base.Furnitures().Values(), BuilderController::GetViewCoords);
    return mismatches;
}

void RegisterBuilderCommands(ScriptCommands& commands) {
    commands.Add("check-base", [](ScriptArguments&) -> ScriptAction {
        return [](ScriptRunner& runner) {
            const std::vector<BuilderController*> builders = runner.GetWorld().All<BuilderController>();
            if (builders.empty()) throw std::runtime_error("the player is not in a location");
            const std::vector<std::string> mismatches = FindBaseMismatches(*builders.front());
            // The script sees the first mismatch, in the order foundations, walls, furniture.
            if (!mismatches.empty()) throw std::runtime_error(mismatches.front());
        };
    });
}

}  // namespace game
