#pragma once

#include "platform/ui/layout/Layout.h"

namespace platform {

/// Base of HorizontalLayout and VerticalLayout.
class LineLayout : public Layout {
 public:
    void Read(Fields& fields) override;
    float ContentSize(int axis) const override;
    void Arrange(int axis) override;

 protected:
    explicit LineLayout(int axis) : _axis(axis) {}

 private:
    float LengthOf(const RectTransform& child, int axis) const;
    void ArrangeAlong();
    void ArrangeAcross();

    int _axis;
    bool _stretch = false;  // along the cross axis
};

/// A row, from the left.
class HorizontalLayout final : public LineLayout {
 public:
    HorizontalLayout() : LineLayout(0) {}
};

/// A column, from the top.
class VerticalLayout final : public LineLayout {
 public:
    VerticalLayout() : LineLayout(1) {}
};

}  // namespace platform
