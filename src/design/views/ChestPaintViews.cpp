/*
 * Turns design nodes into chest colours, each with its paint costs, a colour for the chest and one
 * for its button. The table builds a view for each child node, and the view's constructor reads
 * its values through the two helpers here.
 */
#include "design/views/ChestPaintViews.h"

namespace game {
namespace {

/// [red, green, blue] from 0 to 255; white where there is none.
Color ReadColor(const NodePtr& node, std::string_view key) {
    const std::vector<uint8_t> bytes = Raw::GetByteList(node, key);
    if (bytes.empty()) return {};
    // The conversion runs inside AtPlace so that a list of the wrong length is reported with its
    // key. [255, 0, 51] becomes (1, 0, 0.2).
    const Vector3 color = AtPlace(key, [&] { return Raw::GetVector3({bytes.begin(), bytes.end()}); });
    return {color.x / 255, color.y / 255, color.z / 255};
}

}  // namespace

PaintList ReadPaints(const NodePtr& node) {
    PaintList paints;
    for (const NodePtr& paint : Raw::GetNodeList(node, "paints")) {
        // An entry without "count" gets 0.
        paints.emplace_back(Raw::GetId(paint, "paint_id", "inventory_stacks"),
                            Raw::GetInt(paint, "count", 0));
    }
    return paints;
}

ChestPaintView::ChestPaintView(const NodePtr& node)
    : _paints(ReadPaints(node)), _color32(ReadColor(node, "color")), _uiColor(ReadColor(node, "ui_color")) {}

ChestPaintViews::ChestPaintViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<const ChestPaintView>(child);
      }) {}

}  // namespace game
