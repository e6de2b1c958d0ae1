/*
 * Reads the view settings of bushes, resources, loot containers and decor from their design nodes.
 * Each constructor takes its id by value, moves it into place and fills the remaining members from
 * the node. The objects have no setters, so they stay as loaded.
 */
#include "location/model/ObjectViews.h"

#include "design/DesignVectors.h"

namespace game {

// Both flags default to false, which means the zone B order and no preference for dry ground.
ScatteredObjectView::ScatteredObjectView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _prefabs(Raw::GetIdList(node, "prefabs", "templates")),
      _scale(ReadVector2(node, "scale")),
      _rotation(ReadVector2(node, "rotation")),
      _translate(ReadVector2(node, "translate")),
      _setZoneA(Raw::GetBool(node, "set_zone_a", false)),
      _needsDryGround(Raw::GetBool(node, "needs_dry_ground", false)) {}

// The base constructor reads the scattering settings from the same node, so both sets of keys sit
// side by side in the design.
ResourceObjectView::ResourceObjectView(std::string id, const NodePtr& node)
    : ScatteredObjectView(std::move(id), node),
      _tool(Raw::TryGetId(node, "tool", "inventory_stacks")),
      _disolveSound(Raw::TryGetId(node, "disolve_sound", "audio_views")),
      _useIcon(Raw::GetSprite(node, "use_icon")) {}

// The sound lists are meant to run parallel to `prefabs`; keep their order in step when a prefab
// is added or moved.
LootObjectView::LootObjectView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _name(Raw::GetTerm(node, "title_name")),
      _lootTitleSprite(Raw::GetSprite(node, "title_icon")),
      _prefabs(Raw::GetIdList(node, "prefabs", "templates")),
      _lootSounds(Raw::GetIdList(node, "loot_sounds", "audio_views")),
      _unlockSounds(Raw::GetIdList(node, "unlock_sounds", "audio_views")),
      _rotationRandom(ReadVector2(node, "rotation_random")),
      _translateRandom(Raw::GetFloat(node, "translate_random", 0)),
      _lootProgressBarScale(Raw::GetFloat(node, "loot_progress_bar_scale", 0)),
      _lootProgressBarOffset(ReadVector3(node, "loot_progress_bar_offset")) {}

LocationDecorObjectView::LocationDecorObjectView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _prefab(Raw::GetTemplate(node, "prefab")),
      _rotationRandom(ReadVector2(node, "rotation_random")),
      _translateRandom(Raw::GetFloat(node, "translate_random", 0)) {}

}  // namespace game
