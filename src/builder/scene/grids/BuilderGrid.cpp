/*
 * Keeps placed structures by cell, converts between cells and world points, and searches for cells
 * where a new structure can go. A structure is created under its chunk or the common parent,
 * positioned, prepared by the subclass, attached to its model and then registered. The map gives
 * quick lookup by key and the cell list keeps the order of placement, so both have to change
 * together. Searches filter cells through the virtual CheckAvailable and then apply a test of the
 * subclass, which may ask the model through the controller.
 */
#include "builder/scene/grids/BuilderGrid.h"

#include "app/GameManager.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/StructureMotion.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "platform/base/Math.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"

namespace game {
namespace {

constexpr float FoundationHeight = 0.2f;

int CountCells(float range, int extra, int cellSize) {
    // A part of a cell at the far side is dropped. For a range of 40, foundations get 40 / 2 = 20
    // cells and walls (40 + 1) / 1 = 41, one more because edges enclose the cells on both sides.
    return TruncateToInt(std::floor((range + static_cast<float>(extra)) / static_cast<float>(cellSize)));
}

const IGradeableBuildingDescription& DefaultFoundation(const BuilderController& builderController) {
    return builderController.Manager().References().BuilderFoundaments()["default"];
}

}  // namespace

void BuilderGridContainer::Read(Fields& fields) {
    fields.Need("parent", ParentTransform);
    fields.Need("material", ParentDefaultMaterial);
    fields.Need("disabledMaterial", ParentDisabledMaterial);
}

BuilderGrid::BuilderGrid(BuilderController& builderController, const BuilderGridContainer& container,
                         const Layout& layout)
    : _builderController(builderController),
      _container(container),
      _layout(layout),
      _gridSizeX(
          CountCells(builderController.Location().Description().XRange(), layout.extra, layout.cellSize)),
      _gridSizeZ(
          CountCells(builderController.Location().Description().ZRange(), layout.extra, layout.cellSize)) {
    // A grid that does not combine keeps an empty chunk list, so the later calls that loop over
    // its chunks do nothing.
    if (!layout.useCombine) return;
    _chunks.Init(*container.ParentTransform, _gridSizeX, _gridSizeZ, layout.chunkSize, layout.layer);
    _chunks.SetMaterial(container.ParentDefaultMaterial);
}

void BuilderGrid::Dispose() {
    // Structures go before the chunks, because in a combining grid they hang below the chunk
    // objects. The list is emptied first, while the map stays filled for the lookups.
    for (const BuilderCellCoords cell : std::exchange(_cells, {})) _grid.at(Key(cell))->Dispose();
    _grid.clear();
    _chunks.Dispose();
}

void BuilderGrid::AddStructure(Building& model, const StructureView& structureView, BuilderCellCoords cell,
                               int rotationIndex) {
    if (GridContainsElement(cell)) return;
    SceneObject& parent =
        _layout.useCombine ? *_chunks.At(cell).Renderer->Object() : *_container.ParentTransform;
    BuilderStructureControllerBase* structure =
        _builderController.InstantiateStructure(structureView, parent);
    if (!structure) return;
    BuilderStructureContainer& container = *structure->Container;
    // The position is taken at this moment. For furniture it depends on whether the cell already
    // has a foundation, so foundations have to be placed first.
    container.Transform()->SetPosition(GetGridCellPosition(cell));
    container.RotatorController->SetRotation(GetGridCellRotation(cell), true);
    Prepare(*structure, cell, rotationIndex);
    structure->Attach(model);
    // Registered last, so that listeners of OnChange find the finished structure in its cell.
    GridAddElement(cell, *structure);
    OnChange.Raise();
}

void BuilderGrid::MoveStructure(BuilderCellCoords from, BuilderCellCoords to) {
    BuilderStructureControllerBase* structure = GetBuilderStructure(from);
    // A move onto its own cell ends here too, since that cell is occupied.
    if (!structure || GridContainsElement(to)) return;
    structure->Container->Transform()->SetPosition(GetGridCellPosition(to));
    // The cell list is ordered by placement, so a moved structure becomes the latest entry. Its
    // rotation stays as it was.
    GridRemoveElement(from);
    GridAddElement(to, *structure);
    OnChange.Raise();
}

void BuilderGrid::RemoveStructure(BuilderCellCoords cell, bool useSfx) {
    BuilderStructureControllerBase* structure = GetBuilderStructure(cell);
    if (!structure) return;
    structure->DestroyObject(useSfx);
    GridRemoveElement(cell);
    OnChange.Raise();
}

BuilderStructureControllerBase* BuilderGrid::GetBuilderStructure(BuilderCellCoords cell) const {
    // The border test has to come before the lookup, because keys are unique only for coordinates
    // inside the grid. With a stride of 20, cell (1, -1) has key 19, the same as cell (0, 19).
    return CheckCellCoordsInBorders(cell) ? GridGetElement(cell) : nullptr;
}

BuilderStructureControllerBase* BuilderGrid::GridGetElement(BuilderCellCoords cell) const {
    const auto found = _grid.find(Key(cell));
    return found == _grid.end() ? nullptr : found->second.Get();
}

void BuilderGrid::GridAddElement(BuilderCellCoords cell, BuilderStructureControllerBase& structure) {
    // emplace leaves an existing entry alone while the list would still grow, so the caller must
    // have checked that the cell is free.
    _grid.emplace(Key(cell), &structure);
    _cells.push_back(cell);
}

void BuilderGrid::GridRemoveElement(BuilderCellCoords cell) {
    _grid.erase(Key(cell));
    std::erase(_cells, cell);
}

void BuilderGrid::InvalidateMesh(OptionalCell cell) {
    // Without chunks a given cell would make the chunk lookup throw.
    if (_layout.useCombine) _chunks.MarkDirty(cell);
}

void BuilderGrid::Selectable(bool selectable) {
    // Repeating the current state costs nothing: no materials are set and no chunks are
    // recombined.
    if (std::exchange(_selectable, selectable) == selectable) return;
    for (const BuilderCellCoords cell : _cells) {
        BuilderStructureContainer& container = *_grid.at(Key(cell))->Container;
        // A structure with a scheme object swaps its renderers for that object. This changes what
        // the chunk has to draw, hence the recombination; the others merely change material.
        if (container.SchemeObject) {
            container.SchemeObject->SetActive(!selectable);
            for (const Handle<Drawable>& renderer : container.Renderers)
                renderer->Object()->SetActive(selectable);
            _builderController.RecombineGrid(*this, cell);
        } else {
            container.SetMaterial(selectable ? container.DefaultMaterial : container.DisabledMaterial);
        }
        container.SelectorCollider->TriggerCollider->SetEnabled(selectable);
    }
    _chunks.SetMaterial(selectable ? _container.ParentDefaultMaterial : _container.ParentDisabledMaterial);
}

BuilderCellCoords BuilderGrid::GetGridCellCoords(Vector3 point) const {
    const auto toCell = [&](float coordinate, int size) {
        // Cell centres lie half a cell off the grid's edge, hence the 0.5. With 20 cells of 2
        // units, x = 3 gives 1.5 + 10 - 0.5 = 11, and GetGridCellPosition turns 11 back into (11 -
        // 10 + 0.5) * 2 = 3.
        return RoundToInt(coordinate / static_cast<float>(CellSize()) + static_cast<float>(size) * 0.5f -
                          0.5f);
    };
    return {toCell(point.x, _gridSizeX), toCell(point.z, _gridSizeZ)};
}

Vector3 BuilderGrid::GetGridCellPosition(BuilderCellCoords cell) const {
    const auto toWorld = [&](int coordinate, int size) {
        return (static_cast<float>(coordinate) - static_cast<float>(size) * 0.5f + 0.5f) *
               static_cast<float>(CellSize());
    };
    return {toWorld(cell.X, _gridSizeX), 0, toWorld(cell.Z, _gridSizeZ)};
}

bool BuilderGrid::CheckCellCoordsInBorders(BuilderCellCoords cell) const {
    // The qualified call bypasses the override in the wall grid, which stops one cell earlier.
    // Otherwise walls on the last usable row would count as outside and could not be found.
    return BuilderGrid::ClampCellCoords(cell) == cell;
}

BuilderCellCoords BuilderGrid::ClampCellCoords(BuilderCellCoords cell) const {
    const int border = _layout.border;
    // With 20 cells and a border of 1, the result lies between 1 and 18.
    return {std::max(border, std::min(cell.X, _gridSizeX - 1 - border)),
            std::max(border, std::min(cell.Z, _gridSizeZ - 1 - border))};
}

bool BuilderGrid::CheckAvailable(BuilderCellCoords cell, bool checkFree, OptionalCell) const {
    return CheckCellCoordsInBorders(cell) && !(checkFree && GridContainsElement(cell));
}

ECheckBuilding BuilderGrid::CheckBuild(const IGradeableBuildingDescription& description,
                                       BuilderCellCoords cell) const {
    const StructureView& view =
        _builderController.Manager().References().GradesViews()[description.GradeAt(0).Id()];
    Building* unused = nullptr;
    return _builderController.TryCompleteBuildingInModel(view, unused, true, cell);
}

/// A square spiral: (0,0), (0,1), (1,1), (1,0), (1,-1), (0,-1), (-1,-1), and so on.
OptionalCell BuilderGrid::SpiralCheck(BuilderCellCoords start,
                                      const std::function<bool(BuilderCellCoords)>& test) const {
    start = ClampCellCoords(start);
    // The spiral covers a square of twice the longer side, so it reaches the far corner from any
    // start inside the grid. A grid of 20 x 20 takes at most 40 * 40 = 1600 steps.
    const int side = 2 * std::max(_gridSizeX, _gridSizeZ);
    BuilderCellCoords offset{0, 0}, step{-1, 0};
    for (int i = 0; i < side * side; ++i) {
        // Cells beyond the borders are visited as well, but IsFree rejects them before the test
        // sees them. Rings are searched from the inside out, so "nearest" means by ring and not by
        // straight distance.
        if (IsFree(start + offset) && test(start + offset)) return start + offset;
        const auto [x, z] = offset;
        // Turns at the corners of the spiral. The start (0,0) counts as a corner, so the initial
        // step (-1,0) becomes (0,1) before it is used. At (0,1) z equals 1 - x and the step
        // becomes (1,0); that late corner is what widens each ring.
        if (z == x || (z < 0 && z == -x) || (z > 0 && z == 1 - x)) step = {step.Z, -step.X};
        offset = offset + step;
    }
    return std::nullopt;
}

BuilderGridFoundation::BuilderGridFoundation(BuilderController& builderController,
                                             const BuilderGridContainer& container)
    : BuilderGrid(builderController, container,
                  {.cellSize = 2,
                   .border = 1,
                   .extra = 0,
                   .chunkSize = 5,
                   .useCombine = true,
                   .layer = "ShadowReciever"}) {}

OptionalCell BuilderGridFoundation::GetFreeCellCoords(BuilderCellCoords start) {
    // The price is the same everywhere, so the first cell that fails only by it ends the search.
    ECheckBuilding result = ECheckBuilding::ERROR;
    const OptionalCell found = SpiralCheck(start, [&](BuilderCellCoords cell) {
        result = CheckBuild(DefaultFoundation(_builderController), cell);
        return result == ECheckBuilding::OK || result == ECheckBuilding::ERROR_PRICE;
    });
    // The verdict belongs to the last cell tested. If no cell was free to test, it is still ERROR
    // and the result is empty.
    return result == ECheckBuilding::OK ? found : std::nullopt;
}

bool BuilderGridFoundation::CheckAvailableModel(BuilderCellCoords cell) const {
    // Unlike CheckAvailable this asks the model, so a price that the player cannot pay also gives
    // false.
    return CheckBuild(DefaultFoundation(_builderController), cell) == ECheckBuilding::OK;
}

BuilderGridFurniture::BuilderGridFurniture(BuilderController& builderController,
                                           const BuilderGridContainer& container,
                                           const BuilderGrid& parentGrid)
    : BuilderGrid(builderController, container,
                  {.cellSize = 2,
                   .border = 1,
                   .extra = 0,
                   .chunkSize = 5,
                   .useCombine = false,
                   .layer = "ShadowCasterDynamic"}),
      _parentGrid(parentGrid) {}

void BuilderGridFurniture::Prepare(BuilderStructureControllerBase& structure, BuilderCellCoords,
                                   int rotationIndex) {
    // AddStructure has just set the grid's yaw, which is 0 for furniture. The piece's own turn has
    // to follow it.
    BuilderController::RotateStructure(*structure.Container, rotationIndex, true);
    structure.Container->InstantiateMaterial();
}

Vector3 BuilderGridFurniture::GetGridCellPosition(BuilderCellCoords cell) const {
    // Both grids use the same cell size, border and extent, so a cell has the same coordinates in
    // either one. Furniture on bare ground stays at height 0.
    return BuilderGrid::GetGridCellPosition(cell) +
           Vector3(0, _parentGrid.GridContainsElement(cell) ? FoundationHeight : 0, 0);
}

bool BuilderGridFurniture::CheckAvailable(BuilderCellCoords cell, bool checkFree,
                                          OptionalCell current) const {
    // The piece being moved does not block its own cell. Without a current cell the comparison is
    // always unequal, and the occupancy check stays as requested.
    return BuilderGrid::CheckAvailable(cell, checkFree && cell != current, current);
}

OptionalCell BuilderGridFurniture::GetFreeCellCoords(BuilderCellCoords start) {
    return SpiralCheck(start, [](BuilderCellCoords) { return true; });
}

OptionalCell BuilderGridFurniture::GetDraftCellCoords(const StructureView& structureView,
                                                      BuilderCellCoords start, bool) {
    Building* unused = nullptr;
    const OptionalCell allowed = SpiralCheck(start, [&](BuilderCellCoords cell) {
        return _builderController.TryCompleteFurnitureBuildingInModel(structureView, 0, unused, true, cell) ==
               ECheckPlaceFurnitureState::OK;
    });
    // If the model refuses the piece everywhere, the draft still gets a free cell to appear on.
    // The result is empty only when no cell is free.
    return allowed ? allowed : GetFreeCellCoords(start);
}

}  // namespace game
