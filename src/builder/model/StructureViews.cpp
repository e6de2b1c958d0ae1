/*
 * Reads how grades, furniture and collections are presented from the design data into view
 * objects. Each constructor takes all its values from the JSON node at once, and the accessors
 * only return them. References to other sections, such as sounds or the base structure, are kept
 * as id strings. The two table classes pass a callback that makes one view from an id and its
 * node.
 */
#include "builder/model/StructureViews.h"

#include "builder/model/prebuilt/BuildingLocationDescriptions.h"
#include "inventory/rules/InventoryRules.h"

namespace game {
namespace {

// The match is exact: "wall" gives Wall, while "Wall" throws. Throwing keeps a misspelled type
// from passing for None.
StructureType ReadStructureType(const NodePtr& node) {
    const std::string text = Raw::GetString(node, "structure_type", "");
    // A view without the key, or with an empty text, gets None; All has to be written out.
    if (text.empty()) return StructureType::None;
    if (text == "all") return StructureType::All;
    if (text == "foundation") return StructureType::Foundation;
    if (text == "wall") return StructureType::Wall;
    if (text == "furniture") return StructureType::Furniture;
    throw std::invalid_argument("unknown \"structure_type\" \"" + text + "\"");
}

}  // namespace

// The id is moved into _id, so no later initializer may read the parameter. The key "title_icon"
// fills the loot title sprite here, while CollectionView reads the same key as its own title icon.
StructureView::StructureView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _prefab(Raw::GetTemplate(node, "prefab")),
      _name(Raw::GetTerm(node, "name")),
      _description(Raw::GetTerm(node, "description")),
      _sprite(Raw::GetSprite(node, "sprite")),
      _destructToolIcon(Raw::GetSprite(node, "destruct_tool_icon")),
      _coords(ReadCellCoords(node, "coords")),
      _structureType(ReadStructureType(node)),
      _baseStucture(
          Raw::TryGetId(node, "base_stucture", "builder_foundaments or builder_walls or builder_furnitures")),
      _lootTitleSprite(Raw::GetSprite(node, "title_icon")),
      _lootSound(Raw::TryGetId(node, "loot_sound", "audio_views")),
      _analyticsTag(Raw::GetString(node, "analytics_tag", "")),
      _requirementString(Raw::GetTerm(node, "requirement_string")),
      _maxCountString(Raw::GetTerm(node, "max_count_string")),
      _buildSound(Raw::GetIdList(node, "build_sounds", "audio_views")),
      _upgradeSound(Raw::GetIdList(node, "upgrade_sounds", "audio_views")),
      _destroySound(Raw::GetIdList(node, "destroy_sounds", "audio_views")),
      _damageTrap(Raw::GetInt(node, "damage_trap", 0)),
      _health(Raw::GetInt(node, "health", 0)) {}

StructureViews::StructureViews(const NodePtr& node)
    : Table(node, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<const StructureView>(id, child);
      }) {}

// ReadStackCounts is used for "collections" although the numbers are not amounts: an item paired
// with 2 refers to scene object 2, not to two units. A missing "sprite_size" gives 1, which leaves
// the sprite at its own size.
CollectionView::CollectionView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _name(Raw::GetTerm(node, "name")),
      _description(Raw::GetTerm(node, "description")),
      _completedDescription(Raw::GetTerm(node, "completed_description")),
      _sprite(Raw::GetSprite(node, "sprite")),
      _titleIcon(Raw::GetSprite(node, "title_icon")),
      _spriteSize(Raw::GetFloat(node, "sprite_size", 1)),
      _hideBackground(Raw::GetBool(node, "hide_background", false)),
      _collections(ReadStackCounts(node, "collections")),
      _dialogId(Raw::GetString(node, "dialog_id", "")) {}

CollectionViews::CollectionViews(const NodePtr& node)
    : Table(node, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<const CollectionView>(id, child);
      }) {}

}  // namespace game
