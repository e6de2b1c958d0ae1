/*
 * Keeps the cells of a builder grid and its save node in step at every change. A set or remove
 * first updates the cell, then Embed puts the cell's node into its row, and the events follow
 * last, so a listener can already serialize the new state. Loading goes through Store as well but
 * raises no events. Rectangles are set and removed cell by cell.
 */
#include "builder/model/BuilderGridModel.h"

#include "design/RawNodeExtension.h"

#include <algorithm>
#include <charconv>

namespace game {
namespace {

/// The row or column that a save key names; -1 for any other text.
int ParseCoordinate(std::string_view key) {
    // "12" gives 12, while "1a" stops before the end and gives -1. An empty or overflowing text
    // leaves the initial -1 in place, and "-5" comes out negative, which Load drops as well.
    int value = -1;
    const char* end = key.data() + key.size();
    return std::from_chars(key.data(), end, value).ptr == end ? value : -1;
}

template <class Visit>
void ForEachCell(int x, int y, int right, int bottom, Visit visit) {
    for (int row = y; row < bottom; ++row) {
        for (int column = x; column < right; ++column) visit(column, row);
    }
}

}  // namespace

void BuilderGridCellModel::SetItem(const IndexedItem& item) {
    Store(item);
    CallChanged();
}

void BuilderGridCellModel::RemoveItem() {
    _item = nullptr;
    // _rawData has to be null before Embed, which asks Serialize for the node and so gets the
    // shared empty one. A cell that was empty already skips this, so its row can stay shared.
    if (std::exchange(_rawData, nullptr)) _grid->Embed(*this);
    CallChanged();
}

void BuilderGridCellModel::Store(const IndexedItem& item) {
    _item = std::make_unique<IndexedItem>(item);
    _rawData = JsonNode::Make(1);
    _rawData->Set("item", _item->Serialize());
    _grid->Embed(*this);
}

NodePtr BuilderGridCellModel::Serialize() const { return _rawData ? _rawData : _grid->_emptyCell; }

void BuilderGridCellModel::CallChanged() {
    _grid->Changed.Raise(*_grid);
    Changed.Raise(*this);
}

BuilderGridModel::BuilderGridModel(int sizeX, int sizeY, const NodePtr& save)
    : _sizeX(std::max(sizeX, 0)),
      _sizeY(std::max(sizeY, 0)),
      _cells(new BuilderGridCellModel[static_cast<size_t>(_sizeX) * _sizeY]),
      _rawData(_sizeY),
      _emptyRow(JsonNode::Make(_sizeX)) {
    for (int x = 0; x < _sizeX; ++x) _emptyRow->Set(std::to_string(x), _emptyCell);
    for (int y = 0; y < _sizeY; ++y) _rawData.Set(std::to_string(y), _emptyRow);
    // The back pointers must be set before Load, because Store embeds through _grid. The rows must
    // exist by then too, because Embed looks them up.
    ForEachCell(0, 0, _sizeX, _sizeY, [&](int column, int row) { Grid(row, column)._grid = this; });
    Load(save);
}

void BuilderGridModel::Embed(const BuilderGridCellModel& cell) {
    // The position follows from the cell's address in the array: with 30 columns, index 65 is row
    // 2, column 5.
    const ptrdiff_t index = &cell - _cells.get();
    const std::string rowKey = std::to_string(index / _sizeX);
    NodePtr row = Serialize()->Find(rowKey)->AsNode();
    // The shared row must not be written to, since the change would show in every row that still
    // uses it. A row with its own copy keeps it, even when its last building goes.
    if (row == _emptyRow) {
        row = JsonNode::Make(_sizeX);
        for (const JsonEntry& entry : _emptyRow) row->Set(entry.Key(), _emptyCell);
        _rawData.Set(rowKey, row);
    }
    row->Set(std::to_string(index % _sizeX), cell.Serialize());
}

void BuilderGridModel::Load(const NodePtr& save) {
    for (const JsonEntry& row : save) {
        const int y = ParseCoordinate(row.Key());
        if (y < 0 || y >= _sizeY) continue;
        for (const JsonEntry& column : row.Value().AsNode()) {
            const int x = ParseCoordinate(column.Key());
            if (!PointInsideGrid(x, y)) continue;
            const NodePtr cell = column.Value().AsNode();
            if (cell->Size() == 0 || !cell->Contains("item")) continue;
            Grid(y, x).Store(IndexedItem(RawNodeExtension::GetNode(cell, "item")));
        }
    }
}

BuilderGridCellModel& BuilderGridModel::Grid(int y, int x) const {
    if (PointInsideGrid(x, y)) return _cells[static_cast<size_t>(y) * _sizeX + x];
    throw std::out_of_range("cell (" + std::to_string(x) + ", " + std::to_string(y) +
                            ") is outside the builder grid");
}

std::vector<IndexedItem> BuilderGridModel::GetRectItems(int x, int y, int right, int bottom) const {
    std::vector<IndexedItem> items;
    ForEachCell(x, y, right, bottom, [&](int column, int row) {
        if (const IndexedItem* item = Item(column, row)) items.push_back(*item);
    });
    return items;
}

void BuilderGridModel::SetItem(int x, int y, const IndexedItem& item) {
    Grid(y, x).SetItem(item);
    Changed.Raise(*this);
}

void BuilderGridModel::SetRectItem(int x, int y, int right, int bottom, const IndexedItem& item) {
    // Each SetItem raises the grid's event twice, once through the cell and once itself, so with
    // the final one a rectangle of 2 by 3 cells raises it 13 times.
    ForEachCell(x, y, right, bottom, [&](int column, int row) { SetItem(column, row, item); });
    Changed.Raise(*this);
}

void BuilderGridModel::RemoveItem(int x, int y) {
    Grid(y, x).RemoveItem();
    Changed.Raise(*this);
}

void BuilderGridModel::RemoveRectItem(int x, int y, int right, int bottom) {
    ForEachCell(x, y, right, bottom, [&](int column, int row) { RemoveItem(column, row); });
    Changed.Raise(*this);
}

void BuilderGridModel::Clear() {
    ForEachCell(0, 0, _sizeX, _sizeY, [&](int column, int row) { Grid(row, column).RemoveItem(); });
    Changed.Raise(*this);
}

bool BuilderGridModel::IsRectFree(int x, int y, int right, int bottom) const {
    return GetRectItems(x, y, right, bottom).empty();
}

bool BuilderGridModel::IsRectFree(int x, int y, int right, int bottom,
                                  const IndexedItem& translatedItem) const {
    return std::ranges::all_of(GetRectItems(x, y, right, bottom),
                               [&](const IndexedItem& item) { return item == translatedItem; });
}

}  // namespace game
