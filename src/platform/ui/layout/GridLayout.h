#pragma once

#include "platform/ui/layout/Layout.h"

namespace platform {

/// Children as cells of one size, row by row from the upper left corner.
class GridLayout final : public Layout {
 public:
    void Read(Fields& fields) override;
    float ContentSize(int axis) const override;
    void Arrange(int axis) override;

 private:
    int Columns() const;

    Vector2 _cellSize{100, 100};
    int _columns = 0;  // 0: as many as fit into the width
};

}  // namespace platform
