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

static float ShareOf(const RectTransform& child) {
    return child.Parts().layoutChild ? child.Parts().layoutChild->Share() : 0;
}

/// Without its share of what is left.
float LineLayout::LengthOf(const RectTransform& child, int axis) const {
    if (axis == _axis && ShareOf(child) > 0) return child.Parts().layoutChild->Least();
    const FitContent* fit = child.Parts().fit;
    return fit && fit->Fits(axis) ? WantedSize(child, axis) : child.Size()[axis];
}

float LineLayout::ContentSize(int axis) const {
    float length = 0;
    const auto children = Placed();
    for (const RectTransform* child : children) {
        length = axis == _axis ? length + LengthOf(*child, axis) : std::max(length, LengthOf(*child, axis));
    }
    if (axis == _axis && !children.empty())
        length += _spacing[axis] * static_cast<float>(children.size() - 1);
    return length + Margins(axis);
}

void LineLayout::Arrange(int axis) { axis == _axis ? ArrangeAlong() : ArrangeAcross(); }

void LineLayout::ArrangeAlong() {
    const auto children = Placed();
    float shares = 0;
    for (const RectTransform* child : children) shares += ShareOf(*child);
    const float length = ContentSize(_axis) - Margins(_axis);
    const float free = std::max(0.0f, InnerSize(_axis) - length);
    float place = shares > 0 ? 0 : Start(_axis, length);
    for (RectTransform* child : children) {
        const float size = LengthOf(*child, _axis) + (shares > 0 ? free * ShareOf(*child) / shares : 0);
        Place(*child, _axis, place, size);
        place += size + _spacing[_axis];
    }
}

void LineLayout::ArrangeAcross() {
    const int axis = 1 - _axis;
    for (RectTransform* child : Placed()) {
        const float size = _stretch ? InnerSize(axis) : LengthOf(*child, axis);
        Place(*child, axis, Start(axis, size), size);
    }
}

}  // namespace platform
