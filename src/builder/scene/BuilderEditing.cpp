// The operations of BuilderController that change the base: first in the model, then in the scene.

#include "app/GameManager.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/StructureMotion.h"
#include "design/References.h"
#include "location/scene/LocationController.h"
#include "world/player/Player.h"

namespace game {
namespace {

// Takes off the border that the scene grid has and the model lacks: two cells for walls, one for
// everything else. A wall at scene cell {5, 4} is {3, 2} in the model, while a foundation at {5,
// 4} is {4, 3}. The model's y travels in Z, so callers unpack the result as x and y.
BuilderCellCoords ToModel(StructureType type, BuilderCellCoords cell) {
    const int border = type == StructureType::Wall ? 2 : 1;
    return {cell.X - border, cell.Z - border};
}

}  // namespace

// The model.

ECheckBuilding BuilderController::TryCompleteBuildingInModel(const StructureView& structureView,
                                                             Building*& building, bool checkOnly,
                                                             OptionalCell checkCoords) {
    // The model is handed out only after an actual build, so an OK from a checkOnly call leaves
    // building null.
    building = nullptr;
    const BuilderCellCoords cell = checkCoords.value_or(_selectCoords);
    const StructureType type = structureView.StructureType();
    const auto [x, y] = ToModel(type, cell);
    const References& references = _manager->References();
    Player* player = _manager->Player();

    if (type == StructureType::Wall) {
        const auto& description = references.BuilderWalls()[structureView.BaseStucture()];
        const ECheckBuilding result = Model().CheckBuildWall(player, x, y, description);
        if (result != ECheckBuilding::OK || checkOnly) return result;
        Model().BuildWall(player, x, y, description);
        building = Model().GetWallModel(x, y);
        return result;
    }
    // Furniture ends here, as TryCompleteFurnitureBuildingInModel handles it. The blocked slots
    // are looked up by scene cell, not by the model coordinates that the check below uses.
    if (type != StructureType::Foundation || _locationController->CheckBuilderBlockedSlots(cell.X, cell.Z)) {
        return ECheckBuilding::ERROR;
    }
    const auto& description = references.BuilderFoundaments()[structureView.BaseStucture()];
    const ECheckBuilding result = Model().CheckBuildFoundament(player, x, y, description);
    if (result != ECheckBuilding::OK || checkOnly) return result;
    Model().BuildFoundament(player, x, y, description);
    building = Model().GetFoundamentModel(x, y);
    return result;
}

// Changes the grade in the model alone; UpgradeBuilding then swaps the piece in the scene.
// Furniture gives ERROR, and without checkCoords the selected cell is meant.
ECheckBuilding BuilderController::TryUpgradeBuildingInModel(StructureType type, bool checkOnly,
                                                            OptionalCell checkCoords) {
    const bool isWall = type == StructureType::Wall;
    if (!isWall && type != StructureType::Foundation) return ECheckBuilding::ERROR;
    const auto [x, y] = ToModel(type, checkCoords.value_or(_selectCoords));
    Player* player = _manager->Player();
    const ECheckBuilding result =
        isWall ? Model().CheckWallGrade(player, x, y) : Model().CheckFoundamentGrade(player, x, y);
    if (result != ECheckBuilding::OK || checkOnly) return result;
    isWall ? Model().WallGrade(player, x, y) : Model().FoundamentGrade(player, x, y);
    return result;
}

// True when the selected wall has a next grade whose demands on the foundation are not met. No
// selected wall, no wall in the model and no next grade all give false, so false does not mean
// that an upgrade is possible.
bool BuilderController::NeedsBetterFloor() const {
    if (GetSelectionType() != StructureType::Wall) return false;
    const auto [x, y] = ToModel(StructureType::Wall, _selectCoords);
    const GradeableBuilding* wall = Model().GetWallModel(x, y);
    const GradeDescription* next = wall ? wall->NextGradeDescription() : nullptr;
    return next && !Model().CheckWallFoundamentRequirement(x, y, *next);
}

bool BuilderController::CarriesWalls() const {
    if (GetSelectionType() != StructureType::Foundation) return false;
    const auto [x, y] = ToModel(StructureType::Foundation, _selectCoords);
    return !Model().WallsCarriedBy(x, y).empty();
}

ECheckBuilding BuilderController::TryDestroyBuildingInModel(StructureType type, bool checkOnly,
                                                            OptionalCell checkCoords) {
    const auto [x, y] = ToModel(type, checkCoords.value_or(_selectCoords));
    // A wall that may not be removed falls through to the next test and ends as ERROR there, as
    // furniture does.
    if (type == StructureType::Wall && Model().CheckRemoveWall(x, y)) {
        if (!checkOnly) Model().RemoveWall(x, y);
        return ECheckBuilding::OK;
    }
    if (type != StructureType::Foundation || Model().CheckRemoveFoundament(x, y) != ECheckBuilding::OK) {
        return ECheckBuilding::ERROR;
    }
    if (!checkOnly) {
        // Removing a foundation can take walls with it, and the handler clears them from the scene
        // as the model reports them. It is attached for this one call, so a wall removed through
        // DestroyWall, which clears the scene itself, is not handled twice.
        auto& removed = Model().Walls().Removed;
        const int handler =
            removed.Add(this, [this](auto&, GradeableBuilding& wall) { OnWallRemovedByFoundament(wall); });
        Model().RemoveFoundament(x, y);
        removed.Remove(handler);
    }
    return ECheckBuilding::OK;
}

// Clears one wall from the scene and leaves the selection untouched. The piece of the foundation
// itself is left to DestroyBuilding.
void BuilderController::OnWallRemovedByFoundament(const GradeableBuilding& wall) {
    const BuilderCellCoords cell = GetWallViewCoords(wall.X(), wall.Y());
    _builderGridWall->RemoveStructure(cell, true);
    RecombineGrid(*_builderGridWall, cell);
    UpdateRoof();
}

ECheckPlaceFurnitureState BuilderController::TryCompleteFurnitureBuildingInModel(
    const StructureView& structureView, int rotationIndex, Building*& building, bool checkOnly,
    OptionalCell checkCoords) {
    building = nullptr;
    const BuilderCellCoords cell = checkCoords.value_or(_selectCoords);
    // The whole footprint is tested in scene cells before the model is asked, so a blocked slot
    // gives ERROR_PLACE whatever the model would answer.
    if (CheckFurnitureBlockedSlots(structureView, cell)) return ECheckPlaceFurnitureState::ERROR_PLACE;
    const auto [x, y] = ToModel(StructureType::Furniture, cell);
    const auto& description = _manager->References().BuilderFurnitures()[structureView.BaseStucture()];
    const ECheckPlaceFurnitureState result =
        Model().CheckBuildFurniture(_manager->Player(), x, y, description);
    if (result != ECheckPlaceFurnitureState::OK || checkOnly) return result;
    Model().BuildFurniture(_manager->Player(), x, y, description);
    // BuildFurniture takes no rotation, so the index is written to the new model afterwards.
    RotateFurniture(rotationIndex, cell);
    building = Model().GetFurnitureModel(x, y);
    return result;
}

const std::string& BuilderController::PlacementHint(const StructureView& structureView) const {
    // The limit is asked for furniture alone; the short circuit also keeps the key of a wall or
    // foundation out of the furniture table.
    const bool isAllowed =
        structureView.StructureType() != StructureType::Furniture ||
        Model().CheckFurnitureLimit(_manager->Player(),
                                    _manager->References().BuilderFurnitures()[structureView.BaseStucture()]);
    return isAllowed ? structureView.RequirementString() : structureView.MaxCountString();
}

bool BuilderController::TryCompleteFurnitureTranslateInModel(const StructureView& structureView,
                                                             int rotationIndex, bool checkOnly,
                                                             OptionalCell checkCoords) {
    const BuilderCellCoords cell = checkCoords.value_or(_selectCoords);
    // PrepareMoving sets the source and FinishMoving clears it, so the model has to be moved
    // before CompleteMoving runs.
    if (!_movedSourceCoords || CheckFurnitureBlockedSlots(structureView, cell)) return false;
    const BuilderCellCoords from = ToModel(StructureType::Furniture, *_movedSourceCoords);
    const BuilderCellCoords to = ToModel(StructureType::Furniture, cell);
    if (!Model().CheckTranslateFurniture(from.X, from.Z, to.X, to.Z)) return false;
    if (checkOnly) return true;
    Model().TranslateFurniture(from.X, from.Z, to.X, to.Z);
    RotateFurniture(rotationIndex, cell);
    return true;
}

ECheckRemoveFurnitureState BuilderController::TryCompleteFurnitureRemoveInModel(bool checkOnly,
                                                                                OptionalCell checkCoords) {
    const auto [x, y] = ToModel(StructureType::Furniture, checkCoords.value_or(_selectCoords));
    const ECheckRemoveFurnitureState result = Model().CheckRemoveFurniture(_manager->Player(), x, y);
    if (result == ECheckRemoveFurnitureState::OK && !checkOnly)
        Model().RemoveFurniture(_manager->Player(), x, y);
    return result;
}

// Takes model coordinates, unlike its neighbours, so no border is taken off here. It runs no check
// first.
void BuilderController::FurnitureDestroyInModel(BuilderCellCoords modelCoords) {
    Model().UnsetFurniture(modelCoords.X, modelCoords.Z);
}

// Stores the index in the model only; RotateStructure turns the visible piece. After a move the
// cell must be the new one, because the furniture is looked up there, and a cell without furniture
// is skipped.
void BuilderController::RotateFurniture(int rotationIndex, OptionalCell checkCoords) {
    const auto [x, y] = ToModel(StructureType::Furniture, checkCoords.value_or(_selectCoords));
    if (IFurnitureBuilding* piece = Model().GetFurnitureModel(x, y)) piece->SetRotation(rotationIndex);
}

/// The foundation cells that a structure covers; none for a wall. A footprint never rotates.
std::vector<BuilderCellCoords> BuilderController::GetFootprint(const StructureView& structureView,
                                                               BuilderCellCoords coords) const {
    if (structureView.StructureType() == StructureType::Foundation) return {coords};
    if (structureView.StructureType() != StructureType::Furniture) return {};
    const auto& description = _manager->References().BuilderFurnitures()[structureView.BaseStucture()];
    // The anchor plus the view's offset is the covered cell with the highest X and Z, and the
    // origin is counted back from it. With coords.X 5, CoordsX 1 and SizeX 3 the origin is 5 + 1 -
    // 3 + 1 = 4, so the piece covers X 4 to 6.
    const BuilderCellCoords origin{coords.X + structureView.CoordsX() - description.SizeX() + 1,
                                   coords.Z + structureView.CoordsY() - description.SizeZ() + 1};
    std::vector<BuilderCellCoords> cells;
    for (int x = 0; x < description.SizeX(); ++x) {
        for (int z = 0; z < description.SizeZ(); ++z) cells.push_back({origin.X + x, origin.Z + z});
    }
    return cells;
}

bool BuilderController::CheckFurnitureBlockedSlots(const StructureView& structureView,
                                                   BuilderCellCoords coords) const {
    // One blocked cell rejects the whole piece, while an empty footprint is never blocked.
    return std::ranges::any_of(GetFootprint(structureView, coords), [&](BuilderCellCoords cell) {
        return _locationController->CheckBuilderBlockedSlots(cell.X, cell.Z);
    });
}

// The scene.

void BuilderController::CompleteBuilding(Building& model, const StructureView& structureView,
                                         BuilderCellCoords coords, int rotationIndex, bool recombine) {
    BuilderGrid& grid = Grid(structureView.StructureType());
    grid.AddStructure(model, structureView, coords, rotationIndex);
    DestroyDraft();
    FlexGrass(structureView, coords, true);
    // Recombining has to follow AddStructure so that the new piece is included; a caller that
    // passes false has to see to it itself.
    if (recombine) RecombineGrid(grid, coords);
    if (structureView.StructureType() == StructureType::Wall) UpdateRoof();
    if (_builderMode) MakeWay();
}

// Swaps the selected piece for one with the view that its model calls for now, so
// TryUpgradeBuildingInModel has to run first. The Building object stays the same and is handed to
// the new piece.
void BuilderController::UpgradeBuilding() {
    BuilderStructureControllerBase* old = SelectedStructure();
    const StructureView* view = old ? old->GetCurrentStructureView() : nullptr;
    if (!view) return;
    BuilderGrid& grid = Grid(view->StructureType());
    Building& model = *old->Building();
    // Whatever is needed from the old piece is read before RemoveStructure, after which old must
    // not be used. _selectCoords is still needed below, so deselecting must not change it.
    const int rotationIndex = old->Container->RotationIndex;
    DeselectStructure();
    grid.RemoveStructure(_selectCoords, false);
    grid.AddStructure(model, *view, _selectCoords, rotationIndex);
    SelectStructure(_selectCoords, grid);
    RecombineGrid(grid, _selectCoords);
}

void BuilderController::DestroyBuilding(bool useSfx) {
    if (const auto* selected = SelectedStructure())
        DestroyBuilding(selected->StructureView(), _selectCoords, useSfx);
}

// Destroys a wall given by its model instead of by the selection, in the model and then in the
// scene. The view, chosen by the current grade, and the cell are worked out first, because wall
// may be gone once the model has removed it.
void BuilderController::DestroyWall(const GradeableBuilding& wall) {
    const game::StructureView& view =
        _manager->References().GradesViews()[wall.CurrentGradeDescription().Id()];
    const BuilderCellCoords cell = GetWallViewCoords(wall.X(), wall.Y());
    TryDestroyBuildingInModel(view.StructureType(), false, cell);
    DestroyBuilding(view, cell, true);
}

void BuilderController::DestroyBuilding(const StructureView& structureView, BuilderCellCoords coords,
                                        bool useSfx) {
    BuilderGrid& grid = Grid(structureView.StructureType());
    // Deselecting comes before the removal, so that the selection does not point at a destroyed
    // piece. structureView is read again at the end and has to outlive the piece.
    DeselectStructure();
    FlexGrass(structureView, coords, false);
    grid.RemoveStructure(coords, useSfx);
    RecombineGrid(grid, coords);
    if (structureView.StructureType() == StructureType::Wall) UpdateRoof();
}

// A wall has an empty footprint and so leaves the grass alone. Furniture is measured in foundation
// cells too, hence the foundation grid for both.
void BuilderController::FlexGrass(const StructureView& structureView, BuilderCellCoords coords, bool flex) {
    const BuilderGrid& grid = *_builderGridFoundation;
    // The square is centred on the cell and wider than it: a cell size of 2 gives a side of 3.5,
    // which reaches 1.75 each way.
    const float side = 1.75f * static_cast<float>(grid.CellSize());
    for (const BuilderCellCoords cell : GetFootprint(structureView, coords)) {
        const Vector3 centre = grid.GetGridCellPosition(cell);
        _locationController->FlexGrass({centre.x - side / 2, centre.z - side / 2, side, side}, flex);
    }
}

// Starts a move: the piece stays in its grid, hidden, while a draft with the same view and
// rotation stands in for it. CompleteMoving or CancelMoving has to follow to show it again.
void BuilderController::PrepareMoving() {
    BuilderStructureControllerBase* piece = SelectedStructure();
    if (!piece) return;
    DeselectStructure();
    piece->SetVisible(false);
    _movedSourceStructureController = piece;
    _movedSourceCoords = _selectCoords;
    CreateDraft(piece->StructureView(), _selectCoords);
    RotateDraft(piece->Container->RotationIndex);
}

// Moves the piece in the scene only; TryCompleteFurnitureTranslateInModel does the model's half.
void BuilderController::CompleteMoving() {
    if (!_movedSourceStructureController) return;
    const StructureView& view = _movedSourceStructureController->StructureView();
    Grid(view.StructureType()).MoveStructure(*_movedSourceCoords, _selectCoords);
    // The draft may have been turned during the move, so its rotation is the one that counts.
    RotateStructure(*_movedSourceStructureController->Container,
                    _draftStructureController->Container->RotationIndex, true);
    // The old cells are released before the new ones are flexed. If the two footprints overlap,
    // the other order would release cells that the moved piece still covers.
    FlexGrass(view, *_movedSourceCoords, false);
    FlexGrass(view, _selectCoords, true);
    FinishMoving();
    MakeWay();
}

void BuilderController::CancelMoving() {
    if (!_movedSourceStructureController) return;
    // The coordinates go back before FinishMoving, which selects the piece at _selectCoords and
    // forgets the source.
    _startCoords = _selectCoords = *_movedSourceCoords;
    MoveDraft(_selectCoords);  // brings the camera back
    FinishMoving();
}

// Needs a move in progress, which both callers test. The member is cleared before SelectStructure,
// so the new selection no longer sees a move, while the local reference still reaches the piece.
void BuilderController::FinishMoving() {
    BuilderStructureControllerBase& piece = *std::exchange(_movedSourceStructureController, nullptr);
    _movedSourceCoords.reset();
    piece.SetVisible(true);
    SelectStructure(_selectCoords, Grid(piece.StructureView().StructureType()));
}

// Turns the selected piece and the draft by one step each, not instantly. The model's rotation
// does not change here.
void BuilderController::RotateBuilding() {
    if (_selectedStructureController) TurnStructure(*_selectedStructureController->Container, false);
    TurnDraft();
}

void BuilderController::RotateDraft(int rotationIndex) {
    if (!HasDraft()) return;
    RotateStructure(*_draftStructureController->Container, rotationIndex, true);
    ChangeDraftAvailable();
}

void BuilderController::TurnDraft() {
    if (!HasDraft()) return;
    TurnStructure(*_draftStructureController->Container, false);
    ChangeDraftAvailable();
}

// Steps to the next rotation and wraps around: with four rotations, index 3 gives 4, which is not
// below the size, so 0 follows.
void BuilderController::TurnStructure(BuilderStructureContainer& structureContainer, bool instant) {
    const int next = structureContainer.RotationIndex + 1;
    RotateStructure(structureContainer, next < std::ssize(structureContainer.Rotations) ? next : 0, instant);
}

void BuilderController::RotateStructure(BuilderStructureContainer& structureContainer, int rotationIndex,
                                        bool instant) {
    // The index is stored first, because GetStructureRotation is given nothing but the container
    // to work from.
    structureContainer.RotationIndex = rotationIndex;
    structureContainer.RotatorController->SetRotation(GetStructureRotation(structureContainer), instant);
}

}  // namespace game
