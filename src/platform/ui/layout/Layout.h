#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Base of the layouts, which position the active children of their element. A child keeps its size unless it
/// has a FitContent or a flex factor (LayoutChild). A dirty layout is rebuilt at the end of the frame, or at
/// once by RebuildLayout.
class Layout : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// The size that the children need, with padding, along x (0) or y (1).
    virtual float ContentSize(int axis) const = 0;
    virtual void Arrange(int axis) = 0;

 protected:
    /// Active and not ignored, in order.
    std::vector<RectTransform*> LayoutChildren() const;
    /// Without the padding.
    float InnerSize(int axis) const;
    float Padding(int axis) const { return _padding[axis] + _padding[axis + 2]; }
    /// `start` counts from the padding at the left, or at the top.
    void SetChildSpan(RectTransform& child, int axis, float start, float size) const;
    /// The aligned start of content of that length.
    float Start(int axis, float length) const;

    Vector2 _spacing{0, 0};

 private:
    void Attach(ElementComponents& parts, bool attached) override {
        parts.layout = attached ? this : nullptr;
    }

    Vector4 _padding{0, 0, 0, 0};  // left, bottom, right, top
    Vector2 _align{0, 1};          // like a pivot: upper left
};

/// Of its layout's content or of its graphics, whichever is larger.
float PreferredSize(const RectTransform& element, int axis);

/// Rebuilds the layouts of the element and its descendants immediately.
void RebuildLayout(RectTransform& element);

}  // namespace platform
