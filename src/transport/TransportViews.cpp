/*
 * Reads how vehicles look from nodes into views that are not changed afterwards. The outer table
 * makes a view for each child node, and that view builds its own table of paint patterns from a
 * node inside it.
 */
#include "transport/TransportViews.h"

#include "design/DesignVectors.h"

namespace game {

PaintPatternView::PaintPatternView(const NodePtr& node)
    : _paints(ReadPaints(node)), _textureKey(Raw::GetString(node, "texture_key", "")) {}

PaintPatternViews::PaintPatternViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<const PaintPatternView>(child);
      }) {}

// The scale falls back to 0, and the sound is looked up as an id in "audio_views".
TransportView::TransportView(const NodePtr& node)
    : _name(Raw::GetTerm(node, "name")),
      _titleIcon(Raw::GetSprite(node, "title_icon")),
      _paintPatternViews(Raw::GetNode(node, "paint_patterns")),
      _unlockSound(Raw::TryGetId(node, "unlock_sound", "audio_views")),
      _lootProgressBarScale(Raw::GetFloat(node, "loot_progress_bar_scale", 0)),
      _lootProgressBarOffset(ReadVector3(node, "loot_progress_bar_offset")) {}

TransportViews::TransportViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<const TransportView>(child);
      }) {}

}  // namespace game
