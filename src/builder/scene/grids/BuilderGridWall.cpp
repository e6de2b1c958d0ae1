/*
 * Places walls on the edges between foundation cells and proposes the next edge to build on.
 * GetFreeCellCoords runs PathCheck, which reads the pointer cell, proposal and direction left by
 * the previous search, and then stores the new proposal and direction. Placing a wall records its
 * cell in Prepare, and the next search derives its direction from it. The order of calls therefore
 * matters: the same start can give different cells.
 */
#include "builder/scene/grids/BuilderGridWall.h"

#include "app/GameManager.h"
#include "builder/model/GradeDescription.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderHatchController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "design/References.h"
#include "platform/base/Math.h"

#include <limits>

namespace game {
namespace {

/// The edges of a foundation: +z, +x, -z, -x. Ties go to the earlier one. The model numbers them differently.
std::array<BuilderCellCoords, 4> GetWallCoords(BuilderCellCoords foundation) {
    // Foundation (3,4) has its centre at (7,9) and its edges at (7,10), (8,9), (7,8) and (6,9).
    const int x = 2 * foundation.X + 1, z = 2 * foundation.Z + 1;
    return {{{x, z + 1}, {x + 1, z}, {x, z - 1}, {x - 1, z}}};
}

int SqrCellDistance(BuilderCellCoords a, BuilderCellCoords b) {
    return (a.X - b.X) * (a.X - b.X) + (a.Z - b.Z) * (a.Z - b.Z);
}

}  // namespace

BuilderGridWall::BuilderGridWall(BuilderController& builderController, const BuilderGridContainer& container,
                                 const BuilderGrid& parentGrid)
    : BuilderGrid(builderController, container,
                  {.cellSize = 1,
                   .border = 2,
                   .extra = 1,
                   .chunkSize = 10,
                   .useCombine = true,
                   .layer = "ShadowCasterDynamic"}),
      _parentGrid(parentGrid) {}

void BuilderGridWall::Prepare(BuilderStructureControllerBase& structure, BuilderCellCoords cell, int) {
    // Walls without a hatch have no such controller.
    if (auto* hatch = structure.Container->HatchController.Get())
        hatch->SetLocked(!_builderController.IsHome());
    _lastBuildedCell = cell;
}

BuilderCellCoords BuilderGridWall::GetGridCellCoords(Vector3 point) const {
    // The point's height adds the same amount to the comparison for each of the four edges, so it
    // does not affect the choice.
    return std::ranges::min(
        GetWallCoords(_parentGrid.GetGridCellCoords(point)), {},
        [&](BuilderCellCoords edge) { return Distance(GetGridCellPosition(edge), point); });
}

BuilderCellCoords BuilderGridWall::ClampCellCoords(BuilderCellCoords cell) const {
    return BuilderGrid::ClampCellCoords(
        {std::min(cell.X, GridSizeX() - 4), std::min(cell.Z, GridSizeZ() - 4)});
}

bool BuilderGridWall::CheckAvailableModel(BuilderCellCoords cell) const {
    return CheckBuild(_builderController.Manager().References().BuilderWalls()["wall"], cell) ==
           ECheckBuilding::OK;
}

int BuilderGridWall::CountFoundations(BuilderCellCoords cell) const {
    // An edge has one even and one odd coordinate. Centres (both odd) and corners (both even) have
    // an even sum.
    if ((cell.X + cell.Z) % 2 == 0) return 0;
    const BuilderCellCoords higher{cell.X / 2, cell.Z / 2};
    // Edge (7,10) runs along x, so it lies between foundations (3,5) and (3,4). Edge (8,9) runs
    // along z, between (4,4) and (3,4).
    const BuilderCellCoords lower =
        higher + (IsWallDirectionX(cell) ? BuilderCellCoords{0, -1} : BuilderCellCoords{-1, 0});
    return _parentGrid.GridContainsElement(higher) + _parentGrid.GridContainsElement(lower);
}

bool BuilderGridWall::CheckAvailable(BuilderCellCoords cell, bool checkFree, OptionalCell current) const {
    return BuilderGrid::CheckAvailable(cell, checkFree, current) && CheckCellAvailable(cell);
}

OptionalCell BuilderGridWall::GetFreeCellCoords(BuilderCellCoords start) {
    const OptionalCell found = PathCheck(start);
    if (found) {
        // Stored after the search, which still needs the previous proposal. A failed search leaves
        // proposal and direction unchanged.
        _checkedCell = *found;
        ChangeBuildDirection(_lastBuildedCell, *found);
    }
    return found;
}

OptionalCell BuilderGridWall::GetDraftCellCoords(const StructureView&, BuilderCellCoords start,
                                                 bool firstTime) {
    if (!firstTime) return GetFreeCellCoords(start);
    // If the outline has no free edge, the search falls back to the start itself.
    const OptionalCell found = GetFreeCellCoords(NearAvailableCell(start, true).value_or(start));
    // Once more from there, or the next search would take the draft's cell for a moved pointer.
    return found ? GetFreeCellCoords(*found) : found;
}

std::array<BuilderCellCoords, 3> BuilderGridWall::Continuations(BuilderCellCoords wall, int direction) {
    const auto [x, z] = wall;
    // From wall (7,10) in direction 1 these are (9,10), (8,11) and (8,9), which meet it at corner
    // (8,10).
    if (IsWallDirectionX(wall))
        return {{{x + 2 * direction, z}, {x + direction, z + 1}, {x + direction, z - 1}}};
    return {{{x, z + 2 * direction}, {x + 1, z + direction}, {x - 1, z + direction}}};
}

OptionalCell BuilderGridWall::PathCheck(BuilderCellCoords start) {
    // The start is stored before the early returns, so that each search compares with the one just
    // before it.
    const bool pointerMoved = std::exchange(_lastStart, start) != start;
    if (IsFree(start)) return start;
    if (pointerMoved) return NearAvailableCell(start);

    // The pointer rests on a wall that was built meanwhile.
    for (const int direction : {_buildDirection, -_buildDirection}) {
        OptionalCell first;
        for (const BuilderCellCoords candidate : Continuations(_checkedCell, direction)) {
            // An outline edge wins at once. Otherwise the first free edge at this end is taken,
            // and the opposite end is tried only if this one has none.
            if (!IsFree(candidate)) continue;
            if (CheckCellBorder(candidate)) return candidate;
            if (!first) first = candidate;
        }
        if (first) return first;
    }
    return NearAvailableCell(_checkedCell);
}

OptionalCell BuilderGridWall::NearAvailableCell(BuilderCellCoords start, bool onOutline) const {
    OptionalCell nearest;
    int nearestDistance = std::numeric_limits<int>::max();
    for (const BuilderCellCoords foundation : _parentGrid.Cells()) {
        for (const BuilderCellCoords edge : GetWallCoords(foundation)) {
            const int distance = SqrCellDistance(start, edge);
            // The strict comparison leaves ties to the foundation placed earlier, and skips an
            // edge shared by two foundations the second time. The distance is tested first because
            // it is the cheapest check.
            if (distance >= nearestDistance || !IsFree(edge) || (onOutline && !CheckCellBorder(edge)))
                continue;
            nearest = edge;
            nearestDistance = distance;
        }
    }
    return nearest;
}

/// Whether they share an end.
bool BuilderGridWall::IsWallsNear(BuilderCellCoords wall, BuilderCellCoords other) {
    const int alongX = IsWallDirectionX(wall), alongZ = 1 - alongX;
    // The wall's ends are the corner cells one step along its axis, and walls that touch a corner
    // are one cell away from it. For (7,10) and corner (8,10), (8,11) is at distance 1, but the
    // parallel wall (7,12) is at 1 + 4 = 5.
    return SqrCellDistance(wall + BuilderCellCoords{alongX, alongZ}, other) <= 1 ||
           SqrCellDistance(wall + BuilderCellCoords{-alongX, -alongZ}, other) <= 1;
}

void BuilderGridWall::ChangeBuildDirection(BuilderCellCoords oldWall, BuilderCellCoords newWall) {
    if (IsWallsNear(newWall, oldWall)) {
        // Points away from the old wall, along the new wall's axis. Going from (8,9) to (9,10)
        // gives 9 - 8 = 1, so the line continues towards higher x. The same wall twice gives 0 and
        // counts as +1.
        const int difference = IsWallDirectionX(newWall) ? newWall.X - oldWall.X : newWall.Z - oldWall.Z;
        _buildDirection = difference < 0 ? -1 : 1;
    } else {
        _buildDirection = GetVacantDirection(newWall);
    }
}

/// The end with more room; going straight on counts three times.
int BuilderGridWall::GetVacantDirection(BuilderCellCoords wall) const {
    const auto score = [&](int direction) {
        const auto [straight, left, right] = Continuations(wall, direction);
        // A free edge straight on scores 3 and beats two free corners, which score 2. Equal
        // scores, such as two blocked ends, give +1.
        return 3 * IsFree(straight) + IsFree(left) + IsFree(right);
    };
    return score(1) < score(-1) ? -1 : 1;
}

}  // namespace game
