#pragma once

#include "design/Namespace.h"
#include "platform/base/Math.h"

#include <vector>

namespace game {

/// The builder cells that location objects stand on. Counted per cell, since boxes may overlap; what lies
/// outside the grid is ignored. The grid is centred on the origin.
class BuilderBlockedSlots {
 public:
    BuilderBlockedSlots(int cellSize, int gridSizeX, int gridSizeZ);

    void Add(const Box& bounds) { Count(bounds, 1); }
    void Remove(const Box& bounds) { Count(bounds, -1); }
    bool IsBlocked(int x, int z) const;

 private:
    void Count(const Box& bounds, int change);
    int CellOf(float position, int gridSize) const;
    size_t Key(int x, int z) const { return static_cast<size_t>(z + x * _gridSizeZ); }

    int _cellSize, _gridSizeX, _gridSizeZ;
    std::vector<int> _counts;
};

}  // namespace game
