#pragma once

#include "design/Table.h"

#include <string>

namespace game {

class InventoryCellView {
 public:
    InventoryCellView(std::string id, const NodePtr& node);
    const std::string& Id() const { return _id; }
    /// The body-part variant shown while the cell is empty; -1 for none.
    int Bodypart() const { return _bodypart; }

 private:
    std::string _id;
    int _bodypart;
};

using InventoryCellViews = Table<const InventoryCellView>;

/// How one inventory shows on the character that wears it.
class InventoryView {
 public:
    InventoryView(std::string id, const NodePtr& node);
    const std::string& Id() const { return _id; }
    const InventoryCellViews& Cells() const { return _cells; }

 private:
    std::string _id;
    InventoryCellViews _cells;
};

class InventoryViews : public Table<const InventoryView> {
 public:
    explicit InventoryViews(const NodePtr& node);
};

}  // namespace game
