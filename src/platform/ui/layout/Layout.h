#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Places the active children of its element. They keep their sizes, apart from those that fit their content
/// (FitContent) or take a share of what is left (LayoutChild).
///
/// A layout settles by itself before its canvas is drawn next; RebuildLayout does it at once.
class Layout : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// How much room the children need, margins included, along an axis: 0 across, 1 up.
    virtual float ContentSize(int axis) const = 0;
    virtual void Arrange(int axis) = 0;

 protected:
    /// Those that it places, in order.
    std::vector<RectTransform*> LayoutChildren() const;
    /// What is left of the element within the margins.
    float InnerSize(int axis) const;
    float Padding(int axis) const { return _padding[axis] + _padding[axis + 2]; }
    /// Puts a child `start` behind the margin: from the left, or from the top.
    void SetChildSpan(RectTransform& child, int axis, float start, float size) const;
    /// Where something of that length begins when it does not fill the room.
    float Start(int axis, float length) const;

    Vector2 _spacing{0, 0};

 private:
    void Attach(ElementComponents& parts, bool attached) override {
        parts.layout = attached ? this : nullptr;
    }

    Vector4 _padding{0, 0, 0, 0};  // left, bottom, right, top
    Vector2 _align{0, 1};          // of the pivot's kind: upper left
};

/// How large an element wants to be: its layout's content, or what it shows.
float PreferredSize(const RectTransform& element, int axis);

/// Sizes and places of the element, of its children and of all below them are right when this returns.
void RebuildLayout(RectTransform& element);

}  // namespace platform
