#pragma once

#include "platform/base/Vector.h"

#include <array>
#include <cstdint>

namespace platform {

/// A conservative occupancy grid with cells of 8 units, wrapping at 2048, that decides which quads may be
/// reordered for batching.
class Coverage {
 public:
    struct Area {
        Area(Vector2 low, Vector2 high);
        std::array<uint64_t, 4> columns{};
        int firstRow, rows;
    };

    bool Overlaps(const Area& area) const;
    void Add(const Area& area);
    void Clear() { _cells = {}; }

 private:
    std::array<std::array<uint64_t, 4>, 256> _cells{};
};

}  // namespace platform
