#pragma once

#include "design/Table.h"
#include "platform/base/Vector.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

/// Paint item ids with their counts, in display order.
using PaintList = std::vector<std::pair<std::string, int>>;
/// Reads the "paints" of a chest colour or a vehicle's paint pattern.
PaintList ReadPaints(const NodePtr& node);

/// A colour in which a chest can be painted.
class ChestPaintView {
 public:
    explicit ChestPaintView(const NodePtr& node);

    const PaintList& Paints() const { return _paints; }
    /// Of the chest.
    Color Color32() const { return _color32; }
    /// Of the button that offers it.
    Color UiColor() const { return _uiColor; }

 private:
    PaintList _paints;
    Color _color32;
    Color _uiColor;
};

/// The chest colours by id, built from the parameters of the content view "chest_colors".
class ChestPaintViews : public Table<const ChestPaintView> {
 public:
    explicit ChestPaintViews(const NodePtr& node);
};

}  // namespace game
