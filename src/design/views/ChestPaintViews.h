#pragma once

#include "design/Table.h"
#include "platform/base/Vector.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

/// A colour in which a chest can be painted.
class ChestPaintView {
 public:
    explicit ChestPaintView(const NodePtr& node);

    /// The paint that it takes: items by id with their number.
    const std::vector<std::pair<std::string, int>>& Paints() const { return _paints; }
    /// Of the chest.
    Color Color32() const { return _color32; }
    /// Of the button that offers it.
    Color UiColor() const { return _uiColor; }

 private:
    std::vector<std::pair<std::string, int>> _paints;
    Color _color32;
    Color _uiColor;
};

/// The colours to choose from by id. Whoever paints chests makes this from the parameters of the content view
/// "chest_colors".
class ChestPaintViews : public Table<const ChestPaintView> {
 public:
    explicit ChestPaintViews(const NodePtr& node);
};

}  // namespace game
