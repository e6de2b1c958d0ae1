#include "platform/ui/RectTransform.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"

namespace platform {

void RectTransform::Read(Fields& fields) {
    constexpr float Absent = -1e9f;
    Vector2 anchor(Absent);
    fields.Get("anchor", anchor);
    if (anchor.x != Absent) _anchorMin = _anchorMax = anchor;
    fields.Get("anchorMin", _anchorMin);
    fields.Get("anchorMax", _anchorMax);
    fields.Get("pivot", _pivot);
    fields.Get("size", _sizeDelta);
    fields.Get("position", _anchoredPosition);

    Vector4 margins(Absent);
    fields.Get("fill", margins);
    if (margins.x == Absent) return;
    const Vector2 low(margins.x, margins.y);
    const Vector2 high(margins.z, margins.w);
    _anchorMin = {0, 0};
    _anchorMax = {1, 1};
    _sizeDelta = -low - high;
    _anchoredPosition = low + _sizeDelta * _pivot;
}

void RectTransform::OnCreate() {
    const auto* own = Object()->Find<Canvas>();
    const RectTransform* parent = ParentRect();
    _canvas = own ? const_cast<Canvas*>(own) : parent ? parent->_canvas : nullptr;
    Settle();
}

void RectTransform::OnEnable() { MarkChanged(); }
void RectTransform::OnDisable() { MarkChanged(); }

RectTransform* RectTransform::ParentRect() const {
    const SceneObject* parent = Object()->Parent();
    return parent ? parent->Find<RectTransform>() : nullptr;
}

/// Where an anchored position of zero puts the pivot, in the space of the parent.
Vector2 RectTransform::AnchorPoint() const {
    const RectTransform* parent = ParentRect();
    if (!parent) return {0, 0};
    return (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent->_pivot) * parent->_size;
}

/// Works size and placement out from the anchors, and those of everything that hangs in this rectangle.
void RectTransform::Settle() {
    const RectTransform* parent = ParentRect();
    const Vector2 size = _sizeDelta + (parent ? (_anchorMax - _anchorMin) * parent->_size : Vector2(0));
    const Vector2 place = AnchorPoint() + _anchoredPosition;
    const Vector3 old = Object()->LocalPosition();
    if (Vector2(old) != place) {
        _settling = true;
        Object()->SetLocalPosition({place, old.z});
        _settling = false;
    }
    _size = size;
    for (const SceneObject* child : Object()->Children()) {
        if (auto* rect = child->Find<RectTransform>()) rect->Settle();
    }
    MarkChanged();
}

void RectTransform::OnPlaced() {
    if (_settling) return;
    _anchoredPosition = Vector2(Object()->LocalPosition()) - AnchorPoint();
    MarkChanged();
}

void RectTransform::OnParentChanged(Keep keep) {
    MarkChanged();
    if (keep == Keep::WorldPlacement) _anchoredPosition = Vector2(Object()->LocalPosition()) - AnchorPoint();
    const RectTransform* parent = ParentRect();
    if (!Object()->Find<Canvas>()) SetCanvas(parent ? parent->_canvas : nullptr);
    Settle();
}

void RectTransform::SetCanvas(Canvas* canvas) {
    _canvas = canvas;
    for (const SceneObject* child : Object()->Children()) {
        auto* rect = child->Find<RectTransform>();
        if (rect && !child->Find<Canvas>()) rect->SetCanvas(canvas);
    }
}

void RectTransform::MarkChanged() const {
    if (_canvas) _canvas->MarkChanged();
}

void RectTransform::SetAnchorMin(Vector2 anchor) {
    _anchorMin = anchor;
    Settle();
}

void RectTransform::SetAnchorMax(Vector2 anchor) {
    _anchorMax = anchor;
    Settle();
}

void RectTransform::SetPivot(Vector2 pivot) {
    _pivot = pivot;
    Settle();
}

void RectTransform::SetSizeDelta(Vector2 size) {
    _sizeDelta = size;
    Settle();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
    _anchoredPosition = position;
    Settle();
}

void RectTransform::SetOffsetMin(Vector2 offset) {
    const Vector2 change = offset - OffsetMin();
    _sizeDelta -= change;
    _anchoredPosition += change * (Vector2(1) - _pivot);
    Settle();
}

void RectTransform::SetOffsetMax(Vector2 offset) {
    const Vector2 change = offset - OffsetMax();
    _sizeDelta += change;
    _anchoredPosition += change * _pivot;
    Settle();
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    const Rect rect = LocalRect();
    const Matrix& world = Object()->WorldMatrix();
    const auto corner = [&](float x, float y) { return Vector3(world * Vector4(x, y, 0, 1)); };
    return {corner(rect.x, rect.y), corner(rect.x, rect.y + rect.height),
            corner(rect.x + rect.width, rect.y + rect.height), corner(rect.x + rect.width, rect.y)};
}

}  // namespace platform
