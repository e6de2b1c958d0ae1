#pragma once

#include "design/IndexedItem.h"
#include "design/Model.h"
#include "platform/base/Event.h"

#include <memory>
#include <vector>

namespace game {

class BuilderGridModel;

/// One cell of a builder grid: a reference to the building on it. Saved as {} or {"item": the reference}.
class BuilderGridCellModel : public ISerializableNode {
 public:
    /// Null when empty.
    const IndexedItem* Item() const { return _item.get(); }
    void SetItem(const IndexedItem& item);
    void RemoveItem();
    /// Live until the next set or remove; the grid's node always holds the current one.
    NodePtr Serialize() const override;

    /// After every set and remove, also when the cell was empty already.
    Event<BuilderGridCellModel&> Changed;

 private:
    friend class BuilderGridModel;

    void Store(const IndexedItem& item);
    void CallChanged();

    BuilderGridModel* _grid = nullptr;  // called directly: a base has over 5,000 cells to subscribe to
    std::unique_ptr<IndexedItem> _item;
    NodePtr _rawData;  // null while empty
};

/// Which building stands on which cell. Owned by BuilderModel, which keeps it in step with the collections.
/// Saved as {row: {column: cell}}, empty cells included. Those outnumber everything else in a save, so they
/// share one node, and so do the rows without a building (copy on write): a save finds them in the CPU cache.
///
/// Rectangles are half-open (x <= column < right, y <= row < bottom), except in RectInsideGrid. A cell
/// outside the grid throws std::out_of_range.
class BuilderGridModel : public IModel, public ILiveModel {
 public:
    /// Saved cells outside this size are dropped.
    BuilderGridModel(int sizeX, int sizeY, const NodePtr& save);

    int SizeX() const { return _sizeX; }
    int SizeY() const { return _sizeY; }
    /// Row first, as in a two-dimensional array.
    BuilderGridCellModel& Grid(int y, int x) const;
    /// Null for an empty cell.
    const IndexedItem* Item(int x, int y) const { return Grid(y, x).Item(); }
    /// Row by row; a building is listed once for each cell that it covers.
    std::vector<IndexedItem> GetRectItems(int x, int y, int right, int bottom) const;

    void SetItem(int x, int y, const IndexedItem& item);
    void SetRectItem(int x, int y, int right, int bottom, const IndexedItem& item);
    void RemoveItem(int x, int y);
    void RemoveRectItem(int x, int y, int right, int bottom);
    void Clear();

    bool IsRectFree(int x, int y, int right, int bottom) const;
    /// The cells of the building that is being moved count as free.
    bool IsRectFree(int x, int y, int right, int bottom, const IndexedItem& translatedItem) const;
    bool PointInsideGrid(int x, int y) const { return RectInsideGrid(x, y, x, y); }
    /// `right` and `bottom` are the last column and row.
    bool RectInsideGrid(int x, int y, int right, int bottom) const {
        return x >= 0 && y >= 0 && right < _sizeX && bottom < _sizeY;
    }

    const LiveNode& Node() const override { return _rawData; }

    /// For each changed cell, and once more at the end of each operation.
    Event<BuilderGridModel&> Changed;

 private:
    friend class BuilderGridCellModel;

    void Load(const NodePtr& save);
    /// Puts the cell's node into its row.
    void Embed(const BuilderGridCellModel& cell);

    int _sizeX;
    int _sizeY;
    std::unique_ptr<BuilderGridCellModel[]> _cells;  // row-major
    LiveNode _rawData;
    NodePtr _emptyCell = JsonNode::Make();
    NodePtr _emptyRow;
};

}  // namespace game
