/*
 * Marks rectangles as bits in a grid of 256 by 256 cells: an Area holds a mask of columns and a
 * range of rows, which Overlaps tests against the grid and Add sets in it.
 */
#include "platform/ui/paint/Coverage.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float CellSize = 8;
constexpr float Touching = 0.05f;  // neighbours that only share an edge do not overlap
constexpr int Count = 256;

int CellOf(float at) { return static_cast<int>(std::floor(std::clamp(at / CellSize, -1e6f, 1e6f))); }

}  // namespace

Coverage::Area::Area(Vector2 low, Vector2 high)
    : firstRow(CellOf(low.y + Touching)),
      rows(std::clamp(CellOf(high.y - Touching) - firstRow + 1, 1, Count)) {
    const int first = CellOf(low.x + Touching);
    const int last = std::min(CellOf(high.x - Touching), first + Count - 1);
    // Wrapping can only add overlaps: x from 0 to 16 fills columns 0 and 1, and so does x from
    // 2048 to 2064. A tiny or inverted extent still takes one cell.
    for (int i = first; i <= std::max(first, last); ++i) {
        columns[static_cast<size_t>(i & 255) / 64] |= uint64_t{1} << (i & 63);
    }
}

bool Coverage::Overlaps(const Area& area) const {
    for (int i = 0; i < area.rows; ++i) {
        const auto& row = _cells[static_cast<size_t>((area.firstRow + i) & 255)];
        for (size_t word = 0; word < 4; ++word) {
            if (row[word] & area.columns[word]) return true;
        }
    }
    return false;
}

void Coverage::Add(const Area& area) {
    for (int i = 0; i < area.rows; ++i) {
        auto& row = _cells[static_cast<size_t>((area.firstRow + i) & 255)];
        for (size_t word = 0; word < 4; ++word) row[word] |= area.columns[word];
    }
}

}  // namespace platform
