#pragma once

#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

/// Shows a part of its content and lets the player drag it. The content is a child of this element, which a
/// Clip cuts off at its edges; let go, it glides on, and beyond its ends it springs back.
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
    /// Settles the layout of the content first, so it may have been filled just now.
    void SetNormalizedPosition(Vector2 position);
    /// Units a second; exactly zero once it rests.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }

    // May also be called by an element that passes its drags on.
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
    Handle<RectTransform> _scrollbar;  // shows in its parent which part of the height is to be seen
    bool _scrolls[2] = {false, true};
    bool _dragged = false;
    int _finger = 0;
    Vector2 _velocity{0, 0};
    Vector2 _dragDelta{0, 0};  // since the last frame
};

}  // namespace platform
