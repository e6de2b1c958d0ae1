#pragma once

#include "builder/scene/BuilderCellCoords.h"
#include "design/Namespace.h"
#include "platform/scene/ThreadedJob.h"

#include <vector>

namespace game {

/// Finds the enclosed cells on a worker thread, from its own copy of the walls. A flood fill starts in the
/// border ring, which is always outside, and steps from foundation centre to foundation centre through every
/// edge without a wall; what it does not reach is roofed, with or without a floor. All cells are wall cells.
class BuilderRoofChecker final : public ThreadedJob {
 public:
    BuilderRoofChecker(int gridSizeX, int gridSizeZ, std::vector<BuilderCellCoords> walls)
        : _gridSizeX(gridSizeX), _gridSizeZ(gridSizeZ), _walls(std::move(walls)) {}

    std::vector<BuilderCellCoords> FindRoof() const;
    /// Once the job is done.
    const std::vector<BuilderCellCoords>& GetResult() const { return _result; }

 private:
    /// The outermost ring of the grid, which the fill never crosses.
    bool CheckCellFrontier(BuilderCellCoords cell) const;
    void ThreadFunction() override { _result = FindRoof(); }

    int _gridSizeX, _gridSizeZ;
    std::vector<BuilderCellCoords> _walls, _result;
};

}  // namespace game
