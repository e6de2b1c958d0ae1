/*
 * Places the children in equal cells and reports the space they need. Measuring and arranging both
 * ask Columns, and an automatic count depends on the element's width, so the width must be settled
 * before the rows are.
 */
#include "platform/ui/layout/GridLayout.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>

namespace platform {

void GridLayout::Read(Fields& fields) {
    Layout::Read(fields);
    fields.Get("cellSize", _cellSize);
    fields.Get("columns", _columns);
}

int GridLayout::Columns() const {
    if (_columns > 0) return _columns;
    // At least 1, so the division below cannot be by zero.
    const float step = std::max(1.0f, _cellSize.x + _spacing.x);
    // The last cell needs no gap, so one spacing is added: an inner width of 320 with cells of 100
    // and gaps of 10 holds 330 / 110 = 3. The 0.01 absorbs rounding errors.
    return std::max(1, static_cast<int>((InnerSize(0) + _spacing.x + 0.01f) / step));
}

float GridLayout::ContentSize(int axis) const {
    const int count = static_cast<int>(LayoutChildren().size());
    const int columns = Columns();
    // Rows round up: 7 children in 3 columns take 3.
    const int cells = axis == 0 ? std::min(count, columns) : (count + columns - 1) / columns;
    return Padding(axis) + static_cast<float>(cells) * (_cellSize[axis] + _spacing[axis]) -
           (cells > 0 ? _spacing[axis] : 0);
}

void GridLayout::Arrange(int axis) {
    const int columns = Columns();
    const float start = Start(axis, ContentSize(axis) - Padding(axis));
    int index = 0;
    for (RectTransform* child : LayoutChildren()) {
        const int step = axis == 0 ? index % columns : index / columns;
        SetChildSpan(*child, axis, start + static_cast<float>(step) * (_cellSize[axis] + _spacing[axis]),
                     _cellSize[axis]);
        ++index;
    }
}

}  // namespace platform
