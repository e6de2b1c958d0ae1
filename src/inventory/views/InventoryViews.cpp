/*
 * Builds two nested tables from design data: inventories by id and, within each, its cells by id.
 */
#include "inventory/views/InventoryViews.h"

namespace game {
namespace {

// Serves both levels, since either view is made from just an id and a node, so a new view type
// needs the same constructor.
template <class View>
Table<const View> BuildViews(const NodePtr& node) {
    return {node, [](const std::string& id, const NodePtr& child) {
                return std::make_unique<const View>(id, child);
            }};
}

}  // namespace

InventoryCellView::InventoryCellView(std::string id, const NodePtr& node)
    : _id(std::move(id)), _bodypart(Raw::GetInt(node, "bodypart", -1)) {}

InventoryView::InventoryView(std::string id, const NodePtr& node)
    : _id(std::move(id)), _cells(BuildViews<InventoryCellView>(Raw::TryGetNode(node, "cells"))) {}

InventoryViews::InventoryViews(const NodePtr& node) : Table(BuildViews<InventoryView>(node)) {}

}  // namespace game
