/*
 * Marks the walls in a flat array, floods it from the corner centre {1, 1} and returns the centres
 * that stayed unmarked.
 */
#include "builder/scene/BuilderRoofChecker.h"

namespace game {

std::vector<BuilderCellCoords> BuilderRoofChecker::FindRoof() const {
    // A smaller grid has no cell {1, 1} to start from.
    if (_gridSizeX < 2 || _gridSizeZ < 2) return {};
    // Walls lie on edges and the fill on centres, so one array marks both.
    std::vector<bool> marked(static_cast<size_t>(_gridSizeX) * _gridSizeZ);
    const auto mark = [&](BuilderCellCoords cell) { return marked.at(cell.X * _gridSizeZ + cell.Z); };
    for (const BuilderCellCoords wall : _walls) mark(wall) = true;

    std::vector<BuilderCellCoords> open{{1, 1}};
    mark(open.back()) = true;
    while (!open.empty()) {
        const BuilderCellCoords centre = open.back();
        open.pop_back();
        for (const BuilderCellCoords step : {BuilderCellCoords{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
            const BuilderCellCoords edge = centre + step, neighbour = edge + step;
            // The frontier test has to come first, as it keeps neighbour inside the array. With a
            // size of 9, the step from centre 7 meets edge 8 and stops.
            if (CheckCellFrontier(edge) || mark(edge) || mark(neighbour)) continue;
            mark(neighbour) = true;
            open.push_back(neighbour);
        }
    }

    std::vector<BuilderCellCoords> roof;
    // Foundation centres are the cells with two odd coordinates, hence the start at 1 and the step
    // of 2.
    for (int z = 1; z < _gridSizeZ; z += 2) {
        for (int x = 1; x < _gridSizeX; x += 2) {
            if (!mark({x, z})) roof.push_back({x, z});
        }
    }
    return roof;
}

bool BuilderRoofChecker::CheckCellFrontier(BuilderCellCoords cell) const {
    return cell.X <= 0 || cell.Z <= 0 || cell.X >= _gridSizeX - 1 || cell.Z >= _gridSizeZ - 1;
}

}  // namespace game
