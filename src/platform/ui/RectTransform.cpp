#include "platform/ui/RectTransform.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"

#include <glm/matrix.hpp>

namespace platform {

void RectPlacement::Read(Fields& fields) {
    constexpr float Absent = -1e9f;
    Vector2 anchor(Absent);
    fields.Get("anchor", anchor);
    if (anchor.x != Absent) anchorMin = anchorMax = anchor;
    fields.Get("anchorMin", anchorMin);
    fields.Get("anchorMax", anchorMax);
    fields.Get("pivot", pivot);
    fields.Get("size", sizeDelta);
    fields.Get("position", anchoredPosition);

    Vector4 margins(Absent);
    fields.Get("fill", margins);
    if (margins.x == Absent) return;
    const Vector2 low(margins.x, margins.y);
    const Vector2 high(margins.z, margins.w);
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    sizeDelta = -low - high;
    anchoredPosition = low + sizeDelta * pivot;
}

void RectTransform::Read(Fields& fields) {
    RectPlacement placement = Placement();
    placement.Read(fields);
    _anchorMin = placement.anchorMin;
    _anchorMax = placement.anchorMax;
    _pivot = placement.pivot;
    _sizeDelta = placement.sizeDelta;
    _anchoredPosition = placement.anchoredPosition;
}

void RectTransform::OnCreate() {
    _parent = FindParentRect();
    for (RectTransform* child : ChildRects()) child->_parent = this;
    auto* own = Object()->Find<Canvas>();
    SetCanvas(own ? own : _parent ? _parent->_canvas : nullptr);
    UpdateRect();
}

void RectTransform::OnEnable() { MarkLayoutDirty(); }
void RectTransform::OnDisable() { MarkLayoutDirty(); }

void RectTransform::OnDestroy() {
    for (RectTransform* child : ChildRects()) child->_parent = nullptr;
}

RectTransform* RectTransform::FindParentRect() const {
    const SceneObject* parent = Object()->Parent();
    return parent ? parent->Find<RectTransform>() : nullptr;
}

std::vector<RectTransform*> RectTransform::ChildRects() const {
    std::vector<RectTransform*> children;
    for (const SceneObject* object : Object()->Children()) {
        if (auto* child = object->Find<RectTransform>()) children.push_back(child);
    }
    return children;
}

/// Where an anchored position of zero puts the pivot, in the space of the parent.
Vector2 RectTransform::AnchorPoint() const {
    if (!_parent) return {0, 0};
    return (_anchorMin + (_anchorMax - _anchorMin) * _pivot - _parent->_pivot) * _parent->_size;
}

/// Recomputes size and position from the anchors, recursively.
void RectTransform::UpdateRect() {
    const Vector2 position = AnchorPoint() + _anchoredPosition;
    const Vector3 old = Object()->LocalPosition();
    if (Vector2(old) != position) {
        _updating = true;
        Object()->SetLocalPosition({position, old.z});
        _updating = false;
    }
    const Vector2 size = _sizeDelta + Stretch();
    if (size == _size) return;
    _size = size;
    UpdateChildRects();
    MarkLayoutDirty();
}

void RectTransform::UpdateChildRects() {
    for (RectTransform* child : ChildRects()) child->UpdateRect();
}

void RectTransform::OnPlaced() {
    if (!_updating) _anchoredPosition = Vector2(Object()->LocalPosition()) - AnchorPoint();
    if (_canvas && (_canvas->GetRect() != this || _canvas->IsNested())) _canvas->MarkTransformDirty();
}

void RectTransform::OnTreeChanged(Keep keep) {
    if (_parent) _parent->MarkLayoutDirty();  // the old parent
    _parent = FindParentRect();
    if (keep == Keep::WorldTransform) _anchoredPosition = Vector2(Object()->LocalPosition()) - AnchorPoint();
    if (!Object()->Find<Canvas>()) SetCanvas(_parent ? _parent->_canvas : nullptr);
    UpdateRect();
    MarkLayoutDirty();
}

void RectTransform::SetCanvas(Canvas* canvas) {
    if (canvas == _canvas) return;
    MarkDirty();  // the old canvas
    _canvas = canvas;
    _layoutQueued = false;
    for (RectTransform* child : ChildRects()) {
        auto* nested = child->Object()->Find<Canvas>();
        nested ? nested->UpdateParent() : child->SetCanvas(canvas);
    }
}

float RectTransform::SpanStart(int axis) const {
    const float pivot = _parent ? _parent->_pivot[axis] * _parent->_size[axis] : 0;
    return AnchorPoint()[axis] + _anchoredPosition[axis] + pivot - _pivot[axis] * _size[axis];
}

void RectTransform::SetTint(Color tint) {
    if (tint == _components.tint) return;
    _components.tint = tint;
    MarkDirty();
}

void RectTransform::MarkDirty() const {
    if (_canvas) _canvas->MarkDirty();
}

/// Queues the topmost of a chain of nested layouts, which rebuilds them all.
void RectTransform::MarkLayoutDirty() {
    MarkDirty();
    if (_layoutPasses > 0 || !_canvas) return;
    RectTransform* root = nullptr;
    for (RectTransform* rect = this; rect; rect = rect->_parent) {
        if (rect->_components.layout || rect->_components.fit) {
            root = rect;
        } else if (rect != this) {
            break;
        }
    }
    if (!root || !root->_canvas || root->_layoutQueued) return;
    root->_layoutQueued = true;
    root->_canvas->AddLayout(root);
}

void RectTransform::SetSpan(int axis, float low, float size) {
    const float outer = _parent ? _parent->_size[axis] : 0;
    const float between = _anchorMax[axis] - _anchorMin[axis];
    _sizeDelta[axis] = size - between * outer;
    _anchoredPosition[axis] = low + _pivot[axis] * size - (_anchorMin[axis] + between * _pivot[axis]) * outer;
    UpdateRect();
}

void RectTransform::SetAnchorMin(Vector2 anchor) {
    if (anchor == _anchorMin) return;
    _anchorMin = anchor;
    UpdateRect();
}

void RectTransform::SetAnchorMax(Vector2 anchor) {
    if (anchor == _anchorMax) return;
    _anchorMax = anchor;
    UpdateRect();
}

void RectTransform::SetPivot(Vector2 pivot) {
    if (pivot == _pivot) return;
    _pivot = pivot;
    UpdateRect();
    UpdateChildRects();  // their anchor points have moved
    MarkDirty();
}

void RectTransform::SetSizeDelta(Vector2 size) {
    if (size == _sizeDelta) return;
    _sizeDelta = size;
    UpdateRect();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
    if (position == _anchoredPosition) return;
    _anchoredPosition = position;
    UpdateRect();
}

RectPlacement RectTransform::Placement() const {
    return {_anchorMin, _anchorMax, _pivot, _sizeDelta, _anchoredPosition};
}

void RectTransform::SetPlacement(const RectPlacement& placement) {
    SetAnchorMin(placement.anchorMin);
    SetAnchorMax(placement.anchorMax);
    SetPivot(placement.pivot);
    SetSizeDelta(placement.sizeDelta);
    SetAnchoredPosition(placement.anchoredPosition);
}

void RectTransform::SetOffsetMin(Vector2 offset) {
    const Vector2 change = offset - OffsetMin();
    _sizeDelta -= change;
    _anchoredPosition += change * (Vector2(1) - _pivot);
    UpdateRect();
}

void RectTransform::SetOffsetMax(Vector2 offset) {
    const Vector2 change = offset - OffsetMax();
    _sizeDelta += change;
    _anchoredPosition += change * _pivot;
    UpdateRect();
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    const Rect rect = LocalRect();
    const Matrix& world = Object()->WorldMatrix();
    const auto corner = [&](float x, float y) { return Vector3(world * Vector4(x, y, 0, 1)); };
    return {corner(rect.x, rect.y), corner(rect.x, rect.y + rect.height),
            corner(rect.x + rect.width, rect.y + rect.height), corner(rect.x + rect.width, rect.y)};
}

bool RectTransform::Raycast(const Ray& ray, Vector2& point) const {
    const Matrix toLocal = glm::inverse(Object()->WorldMatrix());
    const Vector3 origin = toLocal * Vector4(ray.origin, 1);
    const Vector3 direction = toLocal * Vector4(ray.direction, 0);
    if (direction.z == 0) return false;
    point = Vector2(origin - direction * (origin.z / direction.z));
    return true;
}

bool RectTransform::ScreenToLocal(Vector2 screenPoint, Vector2& point) const {
    return _canvas && Raycast(_canvas->ScreenRay(screenPoint), point);
}

bool RectTransform::IsHitBy(const Ray& ray) const {
    Vector2 point;
    return Raycast(ray, point) && LocalRect().Contains(point);
}

}  // namespace platform
