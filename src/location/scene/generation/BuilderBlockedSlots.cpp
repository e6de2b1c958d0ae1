/*
 * Turns world boxes into ranges of grid cells and keeps a counter for each cell, which `IsBlocked`
 * compares with zero. A box has to be removed with the bounds it was added with, or other cells
 * are counted down.
 */
#include "location/scene/generation/BuilderBlockedSlots.h"

#include <algorithm>

namespace game {

BuilderBlockedSlots::BuilderBlockedSlots(int cellSize, int gridSizeX, int gridSizeZ)
    : _cellSize(cellSize), _gridSizeX(gridSizeX), _gridSizeZ(gridSizeZ), _counts(Key(gridSizeX, 0)) {}

bool BuilderBlockedSlots::IsBlocked(int x, int z) const {
    return x >= 0 && z >= 0 && x < _gridSizeX && z < _gridSizeZ && _counts[Key(x, z)] > 0;
}

void BuilderBlockedSlots::Count(const Box& bounds, int change) {
    const int lastX = std::min(CellOf(bounds.max.x, _gridSizeX), _gridSizeX - 1);
    const int lastZ = std::min(CellOf(bounds.max.z, _gridSizeZ), _gridSizeZ - 1);
    for (int x = std::max(CellOf(bounds.min.x, _gridSizeX), 0); x <= lastX; ++x) {
        for (int z = std::max(CellOf(bounds.min.z, _gridSizeZ), 0); z <= lastZ; ++z) {
            _counts[Key(x, z)] = std::max(_counts[Key(x, z)] + change, 0);
        }
    }
}

int BuilderBlockedSlots::CellOf(float position, int gridSize) const {
    // With cells of 2 and a grid of 10, position 1 gives 0.5 + 5 - 0.5 = 5, the cell from 0 to 2.
    return RoundToInt(position / static_cast<float>(_cellSize) + static_cast<float>(gridSize) * 0.5f - 0.5f);
}

}  // namespace game
