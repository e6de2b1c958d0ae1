/*
 * Builds a table of views from a node, one view per child; absent texts read as empty and an
 * absent alpha as 1, and a child's id is not passed to its view.
 */
#include "design/ContentViews.h"

namespace game {

using Raw = RawNodeExtension;

ContentView::ContentView(const NodePtr& node)
    : _template(Raw::GetString(node, "prefab", "")),
      _sprite(Raw::GetString(node, "sprite", "")),
      _sound(Raw::GetString(node, "sound", "")),
      _alpha(Raw::GetFloat(node, "alpha", 1)),
      _paramsNode(Raw::TryGetNode(node, "params")) {}

ContentViews::ContentViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<const ContentView>(child);
      }) {}

}  // namespace game
