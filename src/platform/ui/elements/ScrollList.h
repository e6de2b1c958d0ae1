#pragma once

#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

/// A scroll view with inertia, elastic overscroll and mouse wheel support. The content is a child, clipped by
/// a Mask on this element.
class ScrollList final : public ElementComponent,
                         public PressHandler,
                         public DragHandler,
                         public ScrollHandler {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override;
    void OnDisable() override;

    RectTransform* Content() const { return _content.Get(); }
    void SetContent(RectTransform* content);

    /// 0 to 1 from the left end to the right, and from the bottom to the top. A content that fits is at the
    /// top left.
    Vector2 NormalizedPosition() const;
    /// Rebuilds the content's layout first, so it works on fresh content.
    void SetNormalizedPosition(Vector2 position);
    /// Units per second; exactly zero at rest.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }

    // Public, for elements that forward their drags.
    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(float steps) override;

 private:
    float ViewportSize(int axis) const;
    float MaxOffset(int axis) const;
    float Offset(int axis) const;
    void SetOffset(int axis, float offset);
    void ApplyInertia(int axis, float seconds);
    void UpdateScrollbar();
    void UpdateFade();

    Handle<RectTransform> _content;
    Handle<RectTransform> _scrollbar;  // the handle; its parent is the track
    bool _scrolls[2] = {false, true};
    bool _dragged = false;
    int _finger = 0;
    Vector2 _velocity{0, 0};
    Vector2 _dragDelta{0, 0};  // since the last frame
};

}  // namespace platform
