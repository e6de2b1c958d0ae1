#include "platform/ui/layout/GridLayout.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>

namespace platform {

void GridLayout::Read(Fields& fields) {
    Layout::Read(fields);
    fields.Get("cell", _cell);
    fields.Get("columns", _columns);
}

int GridLayout::Columns() const {
    if (_columns > 0) return _columns;
    const float step = std::max(1.0f, _cell.x + _spacing.x);
    return std::max(1, static_cast<int>((InnerSize(0) + _spacing.x + 0.01f) / step));
}

float GridLayout::ContentSize(int axis) const {
    const int count = static_cast<int>(Placed().size());
    const int columns = Columns();
    const int cells = axis == 0 ? std::min(count, columns) : (count + columns - 1) / columns;
    return Margins(axis) + static_cast<float>(cells) * (_cell[axis] + _spacing[axis]) -
           (cells > 0 ? _spacing[axis] : 0);
}

void GridLayout::Arrange(int axis) {
    const int columns = Columns();
    const float start = Start(axis, ContentSize(axis) - Margins(axis));
    int index = 0;
    for (RectTransform* child : Placed()) {
        const int step = axis == 0 ? index % columns : index / columns;
        Place(*child, axis, start + static_cast<float>(step) * (_cell[axis] + _spacing[axis]), _cell[axis]);
        ++index;
    }
}

}  // namespace platform
