/*
 * Turns the design data of items into a table of read-only views, one for each entry under the
 * item's id. Apart from the texts that go through Term, defaults come from the Raw readers.
 */
#include "inventory/views/InventoryStackViews.h"

namespace game {
namespace {

// The fallback depends on the key being there, not on its value: an entry {} is called "Name",
// while a "name" that is present is used as it was read.
std::string Term(const NodePtr& node, std::string_view key, const char* absent) {
    return node->Contains(key) ? Raw::GetTerm(node, key) : absent;
}

}  // namespace

InventoryStackView::InventoryStackView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _sprite(Raw::GetSprite(node, "sprite")),
      _name(Term(node, "name", "Name")),
      _description(Term(node, "description", "Description")),
      _fullDescription(Term(node, "full_description", "FullDescription")),
      _brokenNotify(Term(node, "broken_notify", "")),
      _bodypart(Raw::GetInt(node, "bodypart", 0)),
      _isBuilderItem(Raw::GetBool(node, "is_builder_item", false)),
      _useBehaviour(Raw::GetString(node, "use_behaviour", "")),
      _useBehaviourButtonText(Raw::GetTerm(node, "use_behaviour_button_text")),
      _soundUse(Raw::TryGetId(node, "sound_use", "audio_views")),
      _soundCraftComplete(Raw::GetIdList(node, "craft_complete_sound", "audio_views")),
      _tooltipTypes(Raw::GetStringList(node, "tooltip_types")) {}

InventoryStackViews::InventoryStackViews(const NodePtr& node)
    : Table(node, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<const InventoryStackView>(id, child);
      }) {}

}  // namespace game
