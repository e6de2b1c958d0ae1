#pragma once

#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"
#include "platform/ui/Element.h"

#include <array>

namespace platform {

class Canvas;

/// How a RectTransform lies in its parent, as a template gives it.
struct RectPlacement {
    /// Keeps what the template omits.
    void Read(Fields& fields);

    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 sizeDelta{100, 100};
    Vector2 anchoredPosition{0, 0};
};

/// The rectangle of a UI element; every object of a canvas has one, as its first component.
///
/// Two anchors, 0..1 in the parent's rectangle from the lower left, attach it: equal anchors give a fixed
/// size, different ones stretch it with the parent. The pivot, 0..1 in its own rectangle, is the object's
/// position and the centre of rotation and scale. Everything else is in canvas units. Moving the object's
/// transform moves the rectangle.
///
/// Template fields: "anchorMin" and "anchorMax", or "anchor" for both; "pivot", "size", "position"; "fill"
/// stretches it over its parent with margins at the left, bottom, right and top.
class RectTransform final : public Component {
 public:
    static constexpr int FrameOrder = ElementComponent::FrameOrder - 1;

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnPlaced() override;
    void OnTreeChanged(Keep keep) override;

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    /// How much larger the rectangle is than the distance of its anchors; its size when they are equal.
    Vector2 SizeDelta() const { return _sizeDelta; }
    /// The pivot's offset from its anchor point.
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    void SetAnchorMin(Vector2 anchor);
    void SetAnchorMax(Vector2 anchor);
    void SetPivot(Vector2 pivot);
    void SetSizeDelta(Vector2 size);
    void SetAnchoredPosition(Vector2 position);
    RectPlacement Placement() const;
    void SetPlacement(const RectPlacement& placement);

    /// From the lower anchor to the lower left corner, and from the upper anchor to the upper right one.
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2(1) - _pivot); }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    Vector2 Size() const { return _size; }
    /// Gives it this size whatever its anchors are; the pivot stays where it is.
    void SetSize(Vector2 size) { SetSizeDelta(size - Stretch()); }
    /// The rectangle in its own space, with the pivot at zero.
    Rect LocalRect() const { return {-_pivot.x * _size.x, -_pivot.y * _size.y, _size.x, _size.y}; }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;
    /// Intersects a world ray with its plane, giving a local point; false when they are parallel.
    bool Raycast(const Ray& ray, Vector2& point) const;
    /// The same for a screen point. False as well when the element has left its canvas during a touch.
    bool ScreenToLocal(Vector2 screenPoint, Vector2& point) const;
    /// Whether the ray passes through the rectangle.
    bool IsHitBy(const Ray& ray) const;

    /// Null for a root canvas.
    RectTransform* ParentRect() const { return _parent; }
    /// The nearest canvas above, or the one on the same object.
    Canvas* GetCanvas() const { return _canvas; }

    // For the components of the element and its layout.
    ElementComponents& Components() { return _components; }
    const ElementComponents& Components() const { return _components; }
    /// Sets its extent along x (0) or y (1), measured from the parent's lower left corner.
    void SetSpan(int axis, float low, float size);
    /// The lower edge, measured in the same way.
    float SpanStart(int axis) const;
    /// Multiplies the colours of the element and of all below it.
    void SetTint(Color tint);
    void MarkDirty() const;
    void MarkLayoutDirty();

    /// Scope guard: size changes made by a layout rebuild do not queue another one.
    struct LayoutPass {
        LayoutPass() { ++_layoutPasses; }
        ~LayoutPass() { --_layoutPasses; }
    };

 private:
    friend class Canvas;

    RectTransform* FindParentRect() const;
    std::vector<RectTransform*> ChildRects() const;
    Vector2 AnchorPoint() const;
    /// The part of the size that comes from the anchors.
    Vector2 Stretch() const { return _parent ? (_anchorMax - _anchorMin) * _parent->_size : Vector2(0); }
    void UpdateRect();
    void UpdateChildRects();
    void SetCanvas(Canvas* canvas);

    static inline int _layoutPasses = 0;

    Vector2 _anchorMin{0.5f, 0.5f};
    Vector2 _anchorMax{0.5f, 0.5f};
    Vector2 _pivot{0.5f, 0.5f};
    Vector2 _sizeDelta{100, 100};
    Vector2 _anchoredPosition{0, 0};
    Vector2 _size{0, 0};
    ElementComponents _components;
    RectTransform* _parent = nullptr;
    Canvas* _canvas = nullptr;
    bool _updating = false;
    bool _layoutQueued = false;
};

}  // namespace platform
