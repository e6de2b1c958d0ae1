/*
 * Arranges children one after another along a main axis and aligns or stretches them on the other.
 * Both passes and ContentSize measure through LengthOf, so the size a parent reserves matches what
 * the children receive. Positions count from the left or from the top, which lets one
 * implementation serve rows and columns.
 */
#include "platform/ui/layout/LineLayout.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/layout/FitContent.h"
#include "platform/ui/layout/LayoutChild.h"

#include <algorithm>

namespace platform {

void LineLayout::Read(Fields& fields) {
    Layout::Read(fields);
    fields.Get("stretch", _stretch);
}

static float FlexOf(const RectTransform& child) {
    return child.Components().layoutChild ? child.Components().layoutChild->Flex() : 0;
}

/// Without its share of the free space.
float LineLayout::LengthOf(const RectTransform& child, int axis) const {
    // A flexible child counts with its minimum, not its current size; otherwise the share from one
    // rebuild would feed into the next.
    if (axis == _axis && FlexOf(child) > 0) return child.Components().layoutChild->MinSize();
    const FitContent* fit = child.Components().fit;
    // A fitted child is measured from its content, because its own rectangle may still hold an
    // outdated size.
    return fit && fit->Fits(axis) ? PreferredSize(child, axis) : child.Size()[axis];
}

float LineLayout::ContentSize(int axis) const {
    float length = 0;
    const auto children = LayoutChildren();
    for (const RectTransform* child : children) {
        length = axis == _axis ? length + LengthOf(*child, axis) : std::max(length, LengthOf(*child, axis));
    }
    // There is one gap fewer than children. Without the empty check the unsigned subtraction would
    // wrap around.
    if (axis == _axis && !children.empty())
        length += _spacing[axis] * static_cast<float>(children.size() - 1);
    return length + Padding(axis);
}

void LineLayout::Arrange(int axis) { axis == _axis ? ArrangeAlong() : ArrangeAcross(); }

void LineLayout::ArrangeAlong() {
    const auto children = LayoutChildren();
    float totalFlex = 0;
    for (const RectTransform* child : children) totalFlex += FlexOf(*child);
    const float length = ContentSize(_axis) - Padding(_axis);
    // Content that is too long leaves no free space: children keep their lengths and overflow
    // rather than shrink.
    const float free = std::max(0.0f, InnerSize(_axis) - length);
    // Flexible children use up the free space, so alignment matters only without them.
    float position = totalFlex > 0 ? 0 : Start(_axis, length);
    for (RectTransform* child : children) {
        // With 90 free and weights 1 and 2, the children get 30 and 60 on top of their minimum.
        const float size = LengthOf(*child, _axis) + (totalFlex > 0 ? free * FlexOf(*child) / totalFlex : 0);
        SetChildSpan(*child, _axis, position, size);
        position += size + _spacing[_axis];
    }
}

void LineLayout::ArrangeAcross() {
    const int axis = 1 - _axis;
    for (RectTransform* child : LayoutChildren()) {
        const float size = _stretch ? InnerSize(axis) : LengthOf(*child, axis);
        SetChildSpan(*child, axis, Start(axis, size), size);
    }
}

}  // namespace platform
