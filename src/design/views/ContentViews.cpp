/*
 * Reads generic view entries into a table. Apart from the opacity, which defaults to 1, the values
 * are optional, and "params" stays an unparsed node for its user to interpret.
 */
#include "design/views/ContentViews.h"

namespace game {

ContentView::ContentView(const NodePtr& node)
    : _template(Raw::GetTemplate(node, "prefab")),
      _sprite(Raw::GetSprite(node, "sprite")),
      _sound(Raw::TryGetId(node, "sound", "audio_views")),
      _alpha(Raw::GetFloat(node, "alpha", 1)),
      _paramsNode(Raw::TryGetNode(node, "params")) {}

ContentViews::ContentViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<const ContentView>(child);
      }) {}

}  // namespace game
