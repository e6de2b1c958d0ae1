/*
 * Reads death animations, and the choice of them by weapon, from design data. Both tables are
 * keyed freely, so every key of the node becomes an entry: a weapon with its list of names, or an
 * animation with its settings.
 */
#include "actors/avatars/DeathAnimationViews.h"

namespace game {
namespace {

DeathForcesViews ReadForces(const NodePtr& node) {
    // A map would sort the names and lose the document's order.
    DeathForcesViews forces;
    const NodePtr child = Raw::GetNode(node, "forces");
    for (const JsonEntry& force : child) {
        // A force with two numbers instead of three throws a JsonError.
        forces.emplace_back(force.Key(), Raw::GetVector3(Raw::GetFloatList(child, force.Key())));
    }
    return forces;
}

}  // namespace

AvatarDeathAnimationViews::AvatarDeathAnimationViews(const std::string& id, const NodePtr& node)
    : Description(id, node) {
    for (const JsonEntry& weapon : node) {
        _items.emplace(weapon.Key(), Raw::GetStringList(node, weapon.Key()));
    }
}

DeathAnimationView::DeathAnimationView(std::string id, const NodePtr& node)
    : _id(std::move(id)),
      _forcesViews(ReadForces(node)),
      _cutLimbs(Raw::GetBoolList(node, "cut_limbs")),
      _cutLimbsSound(Raw::GetIdList(node, "cut_limbs_sound", "audio_views")),
      _deathAnimationTrigger(Raw::GetString(node, "death_animation_trigger", "")),
      _deathAnimationDelay(Raw::GetFloat(node, "death_animation_delay", 0)) {}

DeathAnimationViews::DeathAnimationViews(const NodePtr& node)
    : Table(node, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<const DeathAnimationView>(id, child);
      }) {}

}  // namespace game
