#pragma once

#include "builder/scene/grids/BuilderGrid.h"

#include <array>

namespace game {

/// Walls, on cells of 1 x 1 unit. Foundation (x, z) has its centre at wall cell (2x + 1, 2z + 1); walls stand
/// on the four edge cells around it. An edge with even Z runs along the x axis.
///
/// The search for a free cell has state: it continues the line of walls that the player is building, straight
/// on or round a corner and preferably along the outline of the foundations, so that confirming again and
/// again walls in a base.
class BuilderGridWall final : public BuilderGrid {
 public:
    BuilderGridWall(BuilderController& builderController, const BuilderGridContainer& container,
                    const BuilderGrid& parentGrid);

    /// The nearest edge of the foundation cell under the point.
    BuilderCellCoords GetGridCellCoords(Vector3 point) const override;
    float GetGridCellRotation(BuilderCellCoords cell) const override {
        return IsWallDirectionX(cell) ? 0 : 90;
    }
    /// Only edges beside a foundation.
    bool CheckAvailable(BuilderCellCoords cell, bool checkFree, OptionalCell current) const override;
    OptionalCell GetFreeCellCoords(BuilderCellCoords start) override;
    /// A new line of walls begins on the outline of the foundations, where there is room.
    OptionalCell GetDraftCellCoords(const StructureView& structureView, BuilderCellCoords start,
                                    bool firstTime) override;
    /// Stops one cell short of the upper borders.
    BuilderCellCoords ClampCellCoords(BuilderCellCoords cell) const override;

    static bool IsWallDirectionX(BuilderCellCoords cell) { return cell.Z % 2 == 0; }
    /// An edge beside a foundation.
    bool CheckCellAvailable(BuilderCellCoords cell) const { return CountFoundations(cell) > 0; }
    /// An edge on the outline of the foundations.
    bool CheckCellBorder(BuilderCellCoords cell) const { return CountFoundations(cell) == 1; }
    /// Whether the player could build a plain wall there now.
    bool CheckAvailableModel(BuilderCellCoords cell) const;
    void UpdateLastBuildedCell(BuilderCellCoords cell) { _lastBuildedCell = cell; }

 private:
    /// The edges that continue a wall at one of its ends: straight on, then the two round the corner.
    static std::array<BuilderCellCoords, 3> Continuations(BuilderCellCoords wall, int direction);
    static bool IsWallsNear(BuilderCellCoords wall, BuilderCellCoords other);

    void Prepare(BuilderStructureControllerBase& structure, BuilderCellCoords cell,
                 int rotationIndex) override;
    /// The foundations on the two sides of an edge; 0 for any other cell.
    int CountFoundations(BuilderCellCoords cell) const;
    OptionalCell PathCheck(BuilderCellCoords start);
    OptionalCell NearAvailableCell(BuilderCellCoords start, bool onOutline = false) const;
    void ChangeBuildDirection(BuilderCellCoords oldWall, BuilderCellCoords newWall);
    int GetVacantDirection(BuilderCellCoords wall) const;

    const BuilderGrid& _parentGrid;
    BuilderCellCoords _lastStart;        // the pointer cell of the previous search
    BuilderCellCoords _checkedCell;      // what that search proposed
    BuilderCellCoords _lastBuildedCell;  // the wall built last
    int _buildDirection = 1;             // +1 or -1, along the axis of _checkedCell
};

}  // namespace game
