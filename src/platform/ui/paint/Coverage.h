#pragma once

#include "platform/base/Vector.h"

#include <array>
#include <cstdint>

namespace platform {

/// Roughly where something was painted, in cells of 8 units. It tells which quads may change places: it may
/// see an overlap where there is none, never the other way round. Beyond 2048 units the cells begin again at
/// the first.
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
