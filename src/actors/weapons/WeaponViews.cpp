/*
 * Loads the look and sound of weapons into a table of views keyed by weapon id.
 */
#include "actors/weapons/WeaponViews.h"

namespace game {

// Sounds are ids from "audio_views". A weapon that gives no vision range gets 5, while an absent
// "is_steelarm" means false.
WeaponView::WeaponView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _animationId(Raw::GetString(node, "animation_id", "")),
      _hitSounds(Raw::GetIdList(node, "hit_sounds", "audio_views")),
      _hitEmptySounds(Raw::GetIdList(node, "hit_empty_sounds", "audio_views")),
      _isSteelarm(Raw::GetBool(node, "is_steelarm", false)),
      _rechargeSound(Raw::TryGetId(node, "recharge_sound", "audio_views")),
      _visionRange(Raw::GetFloat(node, "vision_range", 5)) {}

WeaponViews::WeaponViews(const NodePtr& node)
    : Table(node, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<const WeaponView>(id, child);
      }) {}

}  // namespace game
