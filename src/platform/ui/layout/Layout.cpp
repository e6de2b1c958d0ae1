#include "platform/ui/layout/Layout.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/layout/FitContent.h"
#include "platform/ui/layout/LayoutChild.h"

#include <algorithm>

namespace platform {

void Layout::Read(Fields& fields) {
    fields.Get("margins", _margins);
    fields.Get("spacing", _spacing);
    fields.Get("align", _align);
}

std::vector<RectTransform*> Layout::Placed() const {
    std::vector<RectTransform*> placed;
    for (const SceneObject* object : Object()->Children()) {
        if (!object->IsActive()) continue;
        auto* rect = object->Find<RectTransform>();
        if (!rect || (rect->Parts().layoutChild && rect->Parts().layoutChild->IsIgnored())) continue;
        placed.push_back(rect);
    }
    return placed;
}

float Layout::InnerSize(int axis) const { return GetRect()->Size()[axis] - Margins(axis); }

float Layout::Start(int axis, float length) const {
    const float free = InnerSize(axis) - length;
    return free * (axis == 0 ? _align.x : 1 - _align.y);
}

void Layout::Place(RectTransform& child, int axis, float start, float size) const {
    const float outer = GetRect()->Size()[axis];
    const float low = axis == 0 ? _margins[0] + start : outer - _margins[3] - start - size;
    child.SetSpan(axis, low, size);
}

float WantedSize(const RectTransform& element, int axis) {
    const ElementParts& parts = element.Parts();
    float wanted = 0;
    if (parts.layout && parts.layout->IsEnabled()) wanted = parts.layout->ContentSize(axis);
    const float widest = parts.fit ? parts.fit->WidestWidth() : 0;
    const float width = parts.fit && parts.fit->Fits(0) ? (widest > 0 ? widest : 1e9f) : element.Size().x;
    for (const Graphic* graphic : parts.graphics) {
        if (graphic->IsEnabled()) wanted = std::max(wanted, graphic->WantedSize(width)[axis]);
    }
    return axis == 0 && widest > 0 ? std::min(wanted, widest) : wanted;
}

/// First all widths, then all heights, since texts break their lines by the width that they get.
static void Settle(RectTransform& element, int axis) {
    const ElementParts& parts = element.Parts();
    if (parts.fit && parts.fit->IsEnabled() && parts.fit->Fits(axis)) {
        Vector2 size = element.Size();
        size[axis] = WantedSize(element, axis);
        element.SetSize(size);
    }
    if (parts.layout && parts.layout->IsEnabled()) parts.layout->Arrange(axis);
    for (const SceneObject* object : element.Object()->Children()) {
        if (!object->IsActive()) continue;
        if (auto* child = object->Find<RectTransform>()) Settle(*child, axis);
    }
}

void SettleLayout(RectTransform& element) {
    const RectTransform::LayoutPass pass;
    Settle(element, 0);
    Settle(element, 1);
}

}  // namespace platform
