/*
 * Measures elements and arranges a tree of them, one axis at a time. At each element RebuildAxis
 * first fits the size, then lets the layout place the children and only then descends, so a parent
 * is settled before its children. The Layout methods give subclasses the children that take part,
 * the start that follows from the alignment, and the conversion to spans.
 */
#include "platform/ui/layout/Layout.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/layout/FitContent.h"
#include "platform/ui/layout/LayoutChild.h"

#include <algorithm>

namespace platform {

void Layout::Read(Fields& fields) {
    fields.Get("padding", _padding);
    fields.Get("spacing", _spacing);
    fields.Get("align", _align);
}

std::vector<RectTransform*> Layout::LayoutChildren() const {
    std::vector<RectTransform*> children;
    for (const SceneObject* object : Object()->Children()) {
        if (!object->IsActive()) continue;
        auto* rect = object->Find<RectTransform>();
        // A child that is left out takes no space, so the following ones close up. RebuildAxis
        // still visits it if it is active.
        if (!rect || (rect->Components().layoutChild && rect->Components().layoutChild->IsIgnored()))
            continue;
        children.push_back(rect);
    }
    return children;
}

float Layout::InnerSize(int axis) const { return GetRect()->Size()[axis] - Padding(axis); }

float Layout::Start(int axis, float length) const {
    const float free = InnerSize(axis) - length;
    // Starts count from the top but _align.y from the bottom: with 100 units free, an _align.y of
    // 1 gives 0 and 0 gives 100.
    return free * (axis == 0 ? _align.x : 1 - _align.y);
}

void Layout::SetChildSpan(RectTransform& child, int axis, float start, float size) const {
    const float outer = GetRect()->Size()[axis];
    // Vertical spans count from the bottom: in a height of 200 with _padding[3] at 10, a child of
    // 50 at start 0 gets a low edge of 140.
    const float low = axis == 0 ? _padding[0] + start : outer - _padding[3] - start - size;
    child.SetSpan(axis, low, size);
}

float PreferredSize(const RectTransform& element, int axis) {
    const ElementComponents& parts = element.Components();
    float preferred = 0;
    if (parts.layout && parts.layout->IsEnabled()) preferred = parts.layout->ContentSize(axis);
    const float maxWidth = parts.fit ? parts.fit->MaxWidth() : 0;
    // A fitted width is still to be found, so graphics are measured against the limit, or a
    // practically endless line. Otherwise the current width decides where text wraps.
    const float width = parts.fit && parts.fit->Fits(0) ? (maxWidth > 0 ? maxWidth : 1e9f) : element.Size().x;
    for (const Graphic* graphic : parts.graphics) {
        // The largest of the layout and the enabled graphics wins.
        if (graphic->IsEnabled()) preferred = std::max(preferred, graphic->PreferredSize(width)[axis]);
    }
    return axis == 0 && maxWidth > 0 ? std::min(preferred, maxWidth) : preferred;
}

/// All widths first, then all heights, since the height of a text depends on its width.
static void RebuildAxis(RectTransform& element, int axis) {
    const ElementComponents& parts = element.Components();
    if (parts.fit && parts.fit->IsEnabled() && parts.fit->Fits(axis)) {
        Vector2 size = element.Size();
        size[axis] = PreferredSize(element, axis);
        element.SetSize(size);
    }
    if (parts.layout && parts.layout->IsEnabled()) parts.layout->Arrange(axis);
    for (const SceneObject* object : element.Object()->Children()) {
        if (!object->IsActive()) continue;
        if (auto* child = object->Find<RectTransform>()) RebuildAxis(*child, axis);
    }
}

void RebuildLayout(RectTransform& element) {
    // Stays alive until the function returns, so it spans both axes.
    const RectTransform::LayoutPass pass;
    RebuildAxis(element, 0);
    RebuildAxis(element, 1);
}

}  // namespace platform
